#include "Api/StandIn/People.h"
#include "Api/Records/UserEventData.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
using FriendEvent = UserEventDataFriendEventType;

People::People(Player& player) : player_(player) {
  for (const char* nickname : {"Anna", "Boris", "Clara", "Dmitri"})
    AddPerson(nickname);
  people_["dmitri"].Online = false;
  relationships_ = {{"anna", RelationshipType::Friend}, {"dmitri", RelationshipType::Friend}};
}
void People::AddPerson(const std::string& nickname) {
  const std::string id = eng::lowered(nickname);
  people_[id] = {.UniqueId = id,
                 .Nickname = nickname,
                 .Online = true,
                 .Tanks = 3,
                 .MaxRating = 100,
                 .GameStatus = UserGameStatusDto{.State = UserGameStateType::None},
                 .Statistics = TankStatisticDto{.Battles = 10, .Win = 6, .Lose = 4}};
}
UserProfileDto People::Person(const std::string& id) const {
  if (id == player_.account.UniqueId)
    return player_.Profile();
  const auto found = people_.find(id);
  return found != people_.end() ? found->second : throw Refusal{404, "user_not_found:" + id};
}
UserProfileDto People::GetUserProfileByQuery(std::string q) { return Person(eng::lowered(eng::trimmed(q))); }

void People::Change(const std::string& id, RelationshipType to, FriendEvent event) {
  const UserProfileDto person = Person(id);
  if (to == RelationshipType::None)
    relationships_.erase(id);
  else
    relationships_[id] = to;
  player_.Tell(UserEventDataFriend{.User = person, .EventType = event});
}
void People::FriendRequestArrives(const std::string& id) {
  Change(id, RelationshipType::PendingIncoming, FriendEvent::IncomingInvite);
}
void People::AnswersFriendRequest(const std::string& id, bool accepts) {
  if (accepts)
    Change(id, RelationshipType::Friend, FriendEvent::OutgoingInviteAccepted);
  else
    Change(id, RelationshipType::None, FriendEvent::OutgoingInviteDeclined);
}
void People::ComesOnline(const std::string& id, bool online) {
  Person(id);
  people_[id].Online = online;
  player_.Tell(UserEventDataOtherProfile{.UniqueId = id, .Online = online});
}

PageDtoRelationshipDto People::GetUserRelationships(Optional<RelationshipType> type, Optional<int> page,
                                                    Optional<int> size) {
  std::vector<RelationshipDto> found;
  for (const auto& [id, kind] : relationships_)
    if (!type || *type == kind)
      found.push_back({.User = Person(id), .Type = kind});
  return PageOf<PageDtoRelationshipDto>(found, page, size);
}
void People::PostUserSendInvite(std::string id) {
  if (relationships_.contains(id))
    throw Refusal{400, "there is a friendship or a request already"};
  Change(id, RelationshipType::PendingOutgoing, FriendEvent::OutgoingInvite);
}
void People::PostUserAcceptInvite(std::string id) {
  const auto found = relationships_.find(id);
  if (found == relationships_.end() || found->second != RelationshipType::PendingIncoming)
    throw Refusal{404, "there is no request by " + id};
  Change(id, RelationshipType::Friend, FriendEvent::IncomingInviteAccepted);
}
void People::DeleteUserRelationship(std::string id) {
  const auto found = relationships_.find(id);
  if (found == relationships_.end())
    throw Refusal{404, "there is neither friendship nor request"};
  Change(id, RelationshipType::None,
         found->second == RelationshipType::Friend            ? FriendEvent::OutgoingRemoveFriendship
         : found->second == RelationshipType::PendingIncoming ? FriendEvent::IncomingInviteDeclined
                                                              : FriendEvent::OutgoingInviteCancelled);
}
}  // namespace Quarnel::Api::StandIn
