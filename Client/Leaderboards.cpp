#include "Client/Leaderboards.h"

namespace Quarnel::Client {
Task<> TankLeaderboardSystem::RefreshAsync() {
  LeaderboardCache = co_await Backend().Game().TankLeaderboardGetAsync(0, 20);
}
Task<> UserLeaderboardSystem::RefreshAsync() {
  LeaderboardCache = co_await Backend().Game().UserLeaderboardGetAsync(0, 20);
}
Task<> KillStatsSystem::RefreshAsync() { Cache = co_await Backend().Game().UserKillStatsGetAsync(0, 20); }
}  // namespace Quarnel::Client
