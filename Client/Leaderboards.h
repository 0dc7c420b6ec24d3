// Boards of the best. Each system holds the first page, which it loads when a screen asks for it; a sign-out keeps it.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class TankLeaderboardSystem final : public AbstractSystem, Publishes<TankLeaderboardSystem> {
 public:
  Record<TankLeaderboardDto> LeaderboardCache;
  void Refresh() { owned += RefreshAsync(); }

 private:
  void OnInit() override {}
  Task<> RefreshAsync();
};

class UserLeaderboardSystem final : public AbstractSystem, Publishes<UserLeaderboardSystem> {
 public:
  Record<UserLeaderboardDto> LeaderboardCache;
  void Refresh() { owned += RefreshAsync(); }

 private:
  void OnInit() override {}
  Task<> RefreshAsync();
};

class KillStatsSystem final : public AbstractSystem, Publishes<KillStatsSystem> {
 public:
  Record<UserStatsSliceDto> Cache;
  void Refresh() { owned += RefreshAsync(); }

 private:
  void OnInit() override {}
  Task<> RefreshAsync();
};
}  // namespace Quarnel::Client
