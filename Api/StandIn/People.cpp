/*
 * Plays the other people around the player: who they are, who is online, and their friendships
 * with the player. Relationships lie in the player's account, and after construction they are
 * altered through Change, which also sends the client its event; presence lies in _offline. Some
 * methods act for the player and others for the other side, and Advance calls the latter when the
 * clock says so. An id that nobody has ends in a Refusal with 404 from Row.
 */
#include "Api/StandIn/People.h"
#include "Api/Records/UserEventData.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
using FriendEvent = UserEventDataFriendEventType;
using Tables::Answer, Tables::Presence;

People::People(Player& player) : _player(player) {
  // Person throws for an id that is not in _others, so one such entry left here would make
  // GetUserRelationships fail as a whole.
  std::erase_if(player.account.Relationships, [this](const Relationship& each) {  // with people of an older version
    return std::ranges::find(_others, each.Id, &Tables::Person::id) == _others.end();
  });
  // Sets the first presence for everybody; Advance later follows only those who come and go.
  for (const Tables::Person& person : _others)
    if (!IsThere(person))
      _offline.insert(person.id);
}
// Somebody who comes and goes is there for one presenceLasts and away for the next, counted from
// the account's Since. If it were 10 minutes, 25 minutes would give 2, even, so online, and 35
// would give 3, so offline. The place in _others shifts each person's rhythm by presenceDiffers.
bool People::IsThere(const Tables::Person& person) const {
  const auto place = std::ranges::find(_others, person.id, &Tables::Person::id) - _others.begin();
  const auto elapsed = _player.now - _player.account.Since + Tables::presenceDiffers * place;
  return person.presence == Presence::ComesAndGoes ? elapsed / eng::Ticks(Tables::presenceLasts) % 2 == 0
                                                   : person.presence != Presence::Offline;
}
void People::Advance() {
  // The ids are collected first because an answer goes through Change, which erases from the list
  // being walked. Somebody offline has the answer Never for the time being, so a request that is
  // due waits until they are back.
  std::vector<std::string> due;
  for (const Relationship& asked : _player.account.Relationships)
    if (asked.Type == RelationshipType::PendingOutgoing && _player.now >= asked.Since + Tables::answerTakes &&
        AnswerOf(asked.Id) != Answer::Never)
      due.push_back(asked.Id);
  for (const std::string& id : due)
    AnswersFriendRequest(id, AnswerOf(id) == Answer::Accepts);
  // Walks a copy, as TurnsAway changes the list, and the id passed on by reference has to survive
  // the erasing in Change.
  for (const Relationship& each : std::vector(_player.account.Relationships))
    if (each.Type == RelationshipType::PendingIncoming && _player.now >= each.Since + Tables::friendRequestLasts)
      TurnsAway(each.Id);

  // Tells the client only where the habit and _offline differ. As this comes last, the answers
  // above still go by the presence of the call before.
  for (const Tables::Person& other : _others)
    if (other.presence == Presence::ComesAndGoes && IsOnline(other.id) != IsThere(other))
      IsThere(other) ? ComesOnline(other.id) : GoesOffline(other.id);
}

// ---- who they are
void People::AddPerson(const std::string& nickname) {
  _others.push_back({.id = eng::lowered(nickname), .nickname = nickname, .answer = Answer::Never});
}
// The reference points into _others, so it holds only until AddPerson adds to that vector.
const Tables::Person& People::Row(const std::string& id) const {
  const auto found = std::ranges::find(_others, id, &Tables::Person::id);
  return found != _others.end() ? *found : throw Refusal{404, "user_not_found:" + id};
}
Answer People::AnswerOf(const std::string& id) const { return IsOnline(id) ? Row(id).answer : Answer::Never; }
UserProfileDto People::Person(const std::string& id) const {
  if (id == _player.Id())
    return _player.AsOthersSee();
  const Tables::Person& row = Row(id);
  const bool online = IsOnline(id);
  // Playing and searching show only while the person is online.
  const auto state = !online                              ? UserGameStateType::None
                     : row.presence == Presence::Plays    ? UserGameStateType::Game
                     : row.presence == Presence::Searches ? UserGameStateType::Search
                                                          : UserGameStateType::None;
  // The statistics all derive from kills, so that they fit together: 100 kills make 200 battles,
  // 80 won and 120 lost, with 120 deaths.
  return {.UniqueId = row.id,
          .Nickname = row.nickname,
          .Online = online,
          .AvatarUrl = row.avatar
                           ? "http://" + _player.address + "/images/avatars/" + std::to_string(row.avatar) + ".png"
                           : Text(),
          .Tanks = row.tanks,
          .MaxRating = row.rating,
          .GameStatus =
              UserGameStatusDto{.State = state, .MatchType = state == UserGameStateType::None ? Text() : "death_match"},
          .Statistics = TankStatisticDto{.Battles = row.kills * 2,
                                         .Win = row.kills * 4 / 5,
                                         .Lose = row.kills * 6 / 5,
                                         .DamageProduced = row.kills * 195,
                                         .Kill = row.kills,
                                         .Death = row.kills * 6 / 5,
                                         .Bonus = row.kills * 3,
                                         .DamageReceived = row.kills * 180}};
}
UserProfileDto People::GetUserProfileByQuery(std::string q) {  // the whole name, or how it begins
  const std::string wanted = eng::lowered(eng::trimmed(q));
  const Tables::Person* found = nullptr;
  for (const Tables::Person& other : _others) {
    const std::string name = eng::lowered(other.nickname);
    if (name == wanted || other.id == wanted)
      return Person(other.id);
    // The first name with this beginning is only remembered and the search goes on, since an exact
    // name or id further down wins. An empty query is kept out because every name begins with it.
    if (!found && !wanted.empty() && name.starts_with(wanted))
      found = &other;
  }
  return found ? Person(found->id) : throw Refusal{404, "user_not_found:" + q};
}

// ---- friends
Relationship* People::With(const std::string& id) {
  const auto found = std::ranges::find(_player.account.Relationships, id, &Relationship::Id);
  return found != _player.account.Relationships.end() ? &*found : nullptr;
}
RelationshipType People::RelationTo(const std::string& id) {
  const Relationship* known = With(id);
  return known ? known->Type : RelationshipType::None;
}
void People::Change(const std::string& id, RelationshipType to, FriendEvent event) {
  // Looked up before anything is changed, so an unknown id throws and leaves the list as it was.
  const UserProfileDto person = Person(id);
  // Removing the old entry first keeps one per person. The new one starts its Since afresh, from
  // which Advance counts the time until an answer or the end of a request.
  std::erase_if(_player.account.Relationships, [&](const Relationship& each) { return each.Id == id; });
  if (to != RelationshipType::None)
    _player.account.Relationships.push_back({.Id = id, .Type = to, .Since = _player.now});
  _player.Tell(UserEventDataFriend{.User = person, .EventType = event});
}
void People::FriendRequestArrives(const std::string& id) {
  Row(id);  // the player is none of the others
  if (With(id))
    throw Refusal{400, "There is a friendship or a request already"};
  Change(id, RelationshipType::PendingIncoming, FriendEvent::IncomingInvite);
}
void People::TurnsAway(const std::string& id) {
  const RelationshipType relation = RelationTo(id);
  if (relation != RelationshipType::Friend && relation != RelationshipType::PendingIncoming)
    throw Refusal{404, "There is neither a friendship with " + id + " nor a request"};
  Change(id, RelationshipType::None,
         relation == RelationshipType::Friend ? FriendEvent::IncomingRemoveFriendship
                                              : FriendEvent::IncomingInviteCancelled);
}
void People::AnswersFriendRequest(const std::string& id, bool accepts) {
  const Relationship* asked = With(id);
  if (!asked || asked->Type != RelationshipType::PendingOutgoing)
    throw Refusal{404, "Nobody has asked " + id};
  if (accepts)
    Change(id, RelationshipType::Friend, FriendEvent::OutgoingInviteAccepted);
  else
    Change(id, RelationshipType::None, FriendEvent::OutgoingInviteDeclined);
}
void People::ComesOnline(const std::string& id) {
  // Has to come before TellPresence, which reads the new state from _offline through Person.
  _offline.erase(id);
  TellPresence(id);
}
void People::GoesOffline(const std::string& id) {
  _offline.insert(Row(id).id);
  TellPresence(id);
}
void People::TellPresence(const std::string& id) const {
  const UserProfileDto person = Person(id);
  _player.Tell(UserEventDataOtherProfile{.UniqueId = id, .Online = person.Online, .GameStatus = person.GameStatus});
}

PageDtoRelationshipDto People::GetUserRelationships(Optional<RelationshipType> type, Optional<int> page,
                                                    Optional<int> size) {
  std::vector<RelationshipDto> found;
  for (const Relationship& each : _player.account.Relationships)
    if (!type || *type == each.Type)
      found.push_back({.User = Person(each.Id), .Type = each.Type});
  return PageOf<PageDtoRelationshipDto>(found, page, size);
}
void People::PostUserSendInvite(std::string id) {
  // Person knows the player's own id too, so Change would not stop this.
  if (id == _player.Id())
    throw Refusal{400, "You can't befriend yourself"};
  if (With(id))
    throw Refusal{400, "There is a friendship or a request already"};
  Change(id, RelationshipType::PendingOutgoing, FriendEvent::OutgoingInvite);
}
void People::PostUserAcceptInvite(std::string id) {
  const Relationship* asked = With(id);
  if (!asked || asked->Type != RelationshipType::PendingIncoming)
    throw Refusal{404, "There is no request by " + id};
  Change(id, RelationshipType::Friend, FriendEvent::IncomingInviteAccepted);
}
void People::DeleteUserRelationship(std::string id) {
  const Relationship* known = With(id);
  if (!known)
    throw Refusal{404, "There is neither friendship nor request"};
  // The event is chosen before Change runs, which erases the entry that known points to.
  Change(id, RelationshipType::None,
         known->Type == RelationshipType::Friend            ? FriendEvent::OutgoingRemoveFriendship
         : known->Type == RelationshipType::PendingIncoming ? FriendEvent::IncomingInviteDeclined
                                                            : FriendEvent::OutgoingInviteCancelled);
}
}  // namespace Quarnel::Api::StandIn
