// The player's friends and friend requests, by the other player's unique id.
#pragma once
#include "Client/DataSystem.h"

namespace Quarnel::Client {
class FriendSystem final : public DataSystem, Publishes<FriendSystem> {
 public:
  FriendSystem() : DataSystem(WhenCut::DropsReload, {UserEventType::Friend, UserEventType::OtherProfile}) {}

  Records<RelationshipDto> Relationships;
  Stream<UserEventDataFriend> OnFriendEvent;  // the relationships have followed it already

  // Events tell what has become of these.
  Task<> SendInviteAsync(std::string userUniqueId);
  Task<> AcceptInviteAsync(std::string userUniqueId);
  Task<> CancelInviteAsync(std::string userUniqueId) { return DeleteRelationshipAsync(userUniqueId); }
  Task<> DeclineInviteAsync(std::string userUniqueId) { return DeleteRelationshipAsync(userUniqueId); }
  Task<> RemoveFromFriendsAsync(std::string userUniqueId) { return DeleteRelationshipAsync(userUniqueId); }

 private:
  Task<> RefreshAsync() override;
  void Clear() override { Relationships.clear(); }
  void OnUserEvent(const UserEvent& event) override;
  void OnEventFriend(const UserEventDataFriend& event);
  void OnEventOtherProfile(const UserEventDataOtherProfile& event);
  Task<> DeleteRelationshipAsync(std::string userUniqueId);
};
}  // namespace Quarnel::Client
