#pragma once
#include <set>
#include "Api/StandIn/Player.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
// The others, and their friendships with the player.
class People {
 public:
  explicit People(Player& player);
  void Advance();  // the others answer, each in their own way; some come and go

  void AddPerson(const std::string& nickname);  // they never answer; their id is the nickname in small letters
  void FriendRequestArrives(const std::string& id);
  void TurnsAway(const std::string& id);  // takes the request back, or ends the friendship
  void AnswersFriendRequest(const std::string& id, bool accepts);
  void ComesOnline(const std::string& id);
  void GoesOffline(const std::string& id);
  UserProfileDto Person(const std::string& id) const;
  bool IsOnline(const std::string& id) const { return !_offline.contains(id); }
  RelationshipType RelationTo(const std::string& id);
  Tables::Answer AnswerOf(const std::string& id) const;
  Tables::Habit HabitOf(const std::string& id) const { return Row(id).habit; }

  PageDtoRelationshipDto GetUserRelationships(Optional<RelationshipType> type, Optional<int> page, Optional<int> size);
  void PostUserSendInvite(std::string id);
  void PostUserAcceptInvite(std::string id);
  void DeleteUserRelationship(std::string id);
  UserProfileDto GetUserProfile(std::string id) { return Person(id); }
  UserProfileDto GetUserProfileByQuery(std::string q);

 private:
  bool IsThere(const Tables::Person& person) const;  // by their own habit
  void TellPresence(const std::string& id) const;
  const Tables::Person& Row(const std::string& id) const;
  Relationship* With(const std::string& id);
  void Change(const std::string& id, RelationshipType to, UserEventDataFriendEventType event);
  Player& _player;
  std::vector<Tables::Person> _others = Tables::people;
  std::set<std::string> _offline;
};
}  // namespace Quarnel::Api::StandIn
