// Boards of the best. Each system holds the first page, which it loads when a screen asks for it; a sign-out keeps it.
#pragma once
#include "Client/LoadingSystem.h"

namespace Quarnel::Client {
class TankLeaderboardSystem final : public LoadingSystem, Publishes<TankLeaderboardSystem> {
 public:
  Record<TankLeaderboardDto> LeaderboardCache;

 private:
  void OnInit() override {}
  Task<> RefreshAsync() override;
};

class UserLeaderboardSystem final : public LoadingSystem, Publishes<UserLeaderboardSystem> {
 public:
  Record<UserLeaderboardDto> LeaderboardCache;

 private:
  void OnInit() override {}
  Task<> RefreshAsync() override;
};

class KillStatsSystem final : public LoadingSystem, Publishes<KillStatsSystem> {
 public:
  Record<UserStatsSliceDto> Cache;

 private:
  void OnInit() override {}
  Task<> RefreshAsync() override;
};
}  // namespace Quarnel::Client
