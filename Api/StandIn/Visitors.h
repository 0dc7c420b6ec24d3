#pragma once
#include "Api/StandIn/Group.h"

namespace Quarnel::Api::StandIn {
// The others who turn to the player by themselves: a friend invites into a group, anybody else asks to be a friend.
class Visitors {
 public:
  Visitors(Player& player, People& people, Matches& matches, Group& group)
      : _player(player), _people(people), _matches(matches), _group(group), _next(player.now + Tables::firstVisitIn) {}
  void Advance();  // one comes now and then, while the player is there and has time

 private:
  bool Comes(const std::string& id, bool isFirstTime);
  Player& _player;
  People& _people;
  Matches& _matches;
  Group& _group;
  Instant _next;
};
}  // namespace Quarnel::Api::StandIn
