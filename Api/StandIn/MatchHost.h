// The match server, as the worlds order matches from it.
#pragma once
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Records/Tank.h"

namespace Quarnel::Api::StandIn {
struct MatchOrder {  // for one room
  struct Seat {
    std::string playerId = {};  // a secret for this match alone, by which its player gets in. Bots have none
    std::string userId, nickname;
    TankDto tank;
    int team = 0;  // from 1; 0 is everybody for themselves
  };
  std::string account, id;  // whose world hears of it, and of which search
  std::string map;
  MatchModeConfig mode;
  int waitSeconds = 0;           // for the players to come
  std::vector<Seat> seats = {};  // all of them, as the search has shown them; the account's player has the first
};

// Calls only take note, from any thread. The answers come later, as calls of the account's Matches: MatchOpened, then
// MatchEnded as soon as the player's own match is over. MatchFailed may take the place of each, and answers a `Leave`
// for a room that is gone.
class MatchHost {
 public:
  virtual ~MatchHost() = default;
  virtual void Open(MatchOrder order) = 0;
  virtual void Leave(std::string account, std::string id, std::string playerId) = 0;
};
}  // namespace Quarnel::Api::StandIn
