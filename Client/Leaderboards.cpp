#include "Client/Leaderboards.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"

namespace Quarnel::Client {
void LeaderboardSystem::OnInit() {
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (!authorized)
      StopLoading();  // the backend answers signed-in players only
  });
}
Task<> TankLeaderboardSystem::RefreshAsync() {
  LeaderboardCache = co_await Backend().Game().TankLeaderboardGetAsync(0, 20);
}
Task<> UserLeaderboardSystem::RefreshAsync() {
  LeaderboardCache = co_await Backend().Game().UserLeaderboardGetAsync(0, 20);
}
Task<> KillStatsSystem::RefreshAsync() { Cache = co_await Backend().Game().UserKillStatsGetAsync(0, 20); }
}  // namespace Quarnel::Client
