#pragma once
#include "Api/StandIn/Group.h"

namespace Quarnel::Api::StandIn {
// The others who turn to the player by themselves: a friend invites into a group, anybody else asks to be a friend.
class Visitors {
 public:
  Visitors(Player& player, People& people, Matches& matches, Group& group)
      : player_(player), people_(people), matches_(matches), group_(group), next_(player.now + Tables::firstVisitIn) {}
  void Advance();  // one comes now and then, while the player is there and has time

 private:
  bool Comes(const std::string& id, bool isFirstTime);
  Player& player_;
  People& people_;
  Matches& matches_;
  Group& group_;
  Instant next_;
};
}  // namespace Quarnel::Api::StandIn
