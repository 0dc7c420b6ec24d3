// Boards of the best. Each system holds the first page, which it loads when a screen asks for it; a sign-out keeps it.
#pragma once
#include "Client/LoadingSystem.h"

namespace Quarnel::Client {
class LeaderboardSystem : public LoadingSystem {
  void OnInit() override;
};
class TankLeaderboardSystem final : public LeaderboardSystem, Publishes<TankLeaderboardSystem> {
 public:
  Record<TankLeaderboardDto> LeaderboardCache;

 private:
  Task<> RefreshAsync() override;
};

class UserLeaderboardSystem final : public LeaderboardSystem, Publishes<UserLeaderboardSystem> {
 public:
  Record<UserLeaderboardDto> LeaderboardCache;

 private:
  Task<> RefreshAsync() override;
};

class KillStatsSystem final : public LeaderboardSystem, Publishes<KillStatsSystem> {
 public:
  Record<UserStatsSliceDto> Cache;

 private:
  Task<> RefreshAsync() override;
};
}  // namespace Quarnel::Client
