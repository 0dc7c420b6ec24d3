#pragma once
#include <map>
#include "Api/Records/Social.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// The others, and who of them is a friend. An id is the nickname in small letters.
class People {
 public:
  explicit People(Player& player);

  void AddPerson(const std::string& nickname);
  void FriendRequestArrives(const std::string& id);
  void AnswersFriendRequest(const std::string& id, bool accepts);
  void ComesOnline(const std::string& id, bool online = true);
  UserProfileDto Person(const std::string& id) const;

  PageDtoRelationshipDto GetUserRelationships(Optional<RelationshipType> type, Optional<int> page, Optional<int> size);
  void PostUserSendInvite(std::string id);
  void PostUserAcceptInvite(std::string id);
  void DeleteUserRelationship(std::string id);
  UserProfileDto GetUserProfile(std::string id) { return Person(id); }
  UserProfileDto GetUserProfileByQuery(std::string q);

 private:
  void Change(const std::string& id, RelationshipType to, UserEventDataFriendEventType event);
  Player& player_;
  std::map<std::string, UserProfileDto> people_;
  std::map<std::string, RelationshipType> relationships_;
};
}  // namespace Quarnel::Api::StandIn
