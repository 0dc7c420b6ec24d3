#pragma once
#include "Api/StandIn/Garage.h"

namespace Quarnel::Api::StandIn {
// The places of the player and their tanks among all others.
class Leaderboards {
 public:
  Leaderboards(Player& player, Garage& garage) : _player(player), _garage(garage) {}

  TankLeaderboardDto TankLeaderboardGet(Optional<int> page, Optional<int> size);
  UserLeaderboardDto UserLeaderboardGet(Optional<int> page, Optional<int> size);
  UserStatsSliceDto UserKillStatsGet(Optional<int> page, Optional<int> size);

 private:
  Player& _player;
  Garage& _garage;
};
}  // namespace Quarnel::Api::StandIn
