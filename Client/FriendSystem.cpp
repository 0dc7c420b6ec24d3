#include "Client/FriendSystem.h"
#include "Client/UserProfileDtoUtils.h"

namespace Quarnel::Client {
using namespace UserProfileDtoUtils;

Task<> FriendSystem::RefreshAsync() {
  const auto all = co_await Fresh([] {
    return ReadPages<RelationshipDto>(
        50, [](int page, int size) { return Backend().Game().GetUserRelationshipsAsync({}, page, size); });
  });
  Relationships.merge(all, IdOf<RelationshipDto>);
}
void FriendSystem::OnUserEvent(const UserEvent& event) {
  if (const auto* change = Payload<UserEventDataFriend>(event))
    OnEventFriend(*change);
  else if (const auto* other = Payload<UserEventDataOtherProfile>(event))
    OnEventOtherProfile(*other);
}
void FriendSystem::OnEventFriend(const UserEventDataFriend& event) {
  if (const Text id = IdOf(event)) {
    const auto become = [&](RelationshipType type) {
      Relationships.put(*id, RelationshipDto{.User = event.User, .Type = type});
    };
    switch (event.EventType) {
      using enum UserEventDataFriendEventType;
      case IncomingInvite: become(RelationshipType::PendingIncoming); break;
      case OutgoingInvite: become(RelationshipType::PendingOutgoing); break;
      case IncomingInviteAccepted:
      case OutgoingInviteAccepted: become(RelationshipType::Friend); break;
      case IncomingInviteDeclined:
      case OutgoingInviteDeclined:
      case IncomingInviteCancelled:
      case OutgoingInviteCancelled:
      case IncomingRemoveFriendship:
      case OutgoingRemoveFriendship: Relationships.remove(*id); break;
    }
  }
  OnFriendEvent(event);
}
void FriendSystem::OnEventOtherProfile(const UserEventDataOtherProfile& event) {
  if (const auto changed = ChangedItem(Relationships, event))
    Relationships.put(*event.UniqueId, changed);
}

Task<> FriendSystem::SendInviteAsync(std::string userUniqueId) {
  return WithEvent(Backend().Game().PostUserSendInviteAsync(userUniqueId),
                   [=, this] { return bool(Relationships[userUniqueId]); });
}
Task<> FriendSystem::AcceptInviteAsync(std::string userUniqueId) {
  return WithEvent(Backend().Game().PostUserAcceptInviteAsync(userUniqueId), [=, this] {
    const auto now = Relationships[userUniqueId];
    return now && now->Type == RelationshipType::Friend;
  });
}
Task<> FriendSystem::DeleteRelationshipAsync(std::string userUniqueId) {
  return EndWithEvent(Backend().Game().DeleteUserRelationshipAsync(userUniqueId),
                      [=, this] { return !Relationships[userUniqueId]; });
}
}  // namespace Quarnel::Client
