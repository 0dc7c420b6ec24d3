#include "Api/StandIn/Visitors.h"

namespace Quarnel::Api::StandIn {
void Visitors::Advance() {
  if (player_.now >= player_.lastCall + Tables::attentionLasts)
    next_ = player_.now + Tables::firstVisitIn;
  else if (group_.IsBusy())
    next_ = player_.now + Tables::visitsEvery;
  else if (matches_.IsBusy())
    next_ = std::max(next_, player_.now + Tables::visitorsWait);
  if (player_.now < next_)
    return;
  next_ = player_.now + Tables::visitsEvery;
  const std::size_t all = Tables::visitors.size();
  for (std::size_t tries = 0; tries < all; ++tries) {
    const auto count = static_cast<std::size_t>(player_.account.Visits++);
    if (Comes(Tables::visitors[count % all], count < all))
      return;
  }
}
bool Visitors::Comes(const std::string& id, bool isFirstTime) {
  const RelationshipType relation = people_.RelationTo(id);
  if (!people_.IsOnline(id))
    return false;
  if (relation == RelationshipType::Friend)
    group_.GroupInviteArrives(id);
  else if (relation == RelationshipType::None && isFirstTime)  // who was declined doesn't insist
    people_.FriendRequestArrives(id);
  else
    return false;
  return true;
}
}  // namespace Quarnel::Api::StandIn
