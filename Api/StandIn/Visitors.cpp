/*
 * Sends the next name in the visitors' table to the player once _next is reached, and puts _next
 * off while the player is away or busy.
 */
#include "Api/StandIn/Visitors.h"

namespace Quarnel::Api::StandIn {
void Visitors::Advance() {
  if (_player.now >= _player.lastCall + Tables::attentionLasts)
    _next = _player.now + Tables::firstVisitIn;
  else if (_group.IsBusy())
    _next = _player.now + Tables::visitsEvery;
  else if (_matches.IsBusy())
    _next = std::max(_next, _player.now + Tables::visitorsWait);
  if (_player.now < _next)
    return;
  // Set before the search, so a round in which nobody can come also waits the full interval.
  _next = _player.now + Tables::visitsEvery;
  const std::size_t all = Tables::visitors.size();
  for (std::size_t tries = 0; tries < all; ++tries) {
    // Visits grows with each name tried, also when that one can't come. With 5 visitors, count 7
    // is index 2 on its second turn: a friend may still invite, a stranger no longer asks.
    const auto count = static_cast<std::size_t>(_player.account.Visits++);
    if (Comes(Tables::visitors[count % all], count < all))
      return;
  }
}
bool Visitors::Comes(const std::string& id, bool isFirstTime) {
  const RelationshipType relation = _people.RelationTo(id);
  if (!_people.IsOnline(id))
    return false;
  if (relation == RelationshipType::Friend)
    _group.GroupInviteArrives(id);
  else if (relation == RelationshipType::None && isFirstTime)  // nobody insists after a refusal
    _people.FriendRequestArrives(id);
  else
    return false;
  return true;
}
}  // namespace Quarnel::Api::StandIn
