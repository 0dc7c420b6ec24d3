#pragma once
#include <map>
#include "Api/Records/UserEventData.h"
#include "Api/StandIn/Matches.h"
#include "Api/StandIn/People.h"

namespace Quarnel::Api::StandIn {
// The player's group, and the matches that its members offer each other.
class Group {
 public:
  Group(Player& player, People& people, Matches& matches) : _player(player), _people(people), _matches(matches) {}
  void Advance();  // invitations and offers are answered, or run out; members have their habits

  bool IsBusy() const { return !_members.empty() || !_invites.empty(); }

  void GroupInviteArrives(const std::string& id);
  void GroupInviteIsTakenBack(const std::string& id);
  void AnswersGroupInvite(const std::string& id, bool accepts);
  void OfferArrives(SearchMatchRequestDto match);  // by the owner of the player's group
  void OfferIsTakenBack();
  void AnswersOffer(const std::string& id, bool accepts);
  void LeavesGroup(const std::string& id);
  void IsKicked();  // the player, by the owner
  void BecomesOwner(const std::string& id);

  MatchmakingStateDto MatchmakingSearch(SearchMatchRequestDto request);  // alone; a group plays what its owner offers
  UserGroupDto GetUserGroupInfo();
  PageDtoUserGroupInviteDto GetUserGroupInvites(Optional<UserGroupInviteType> type, Optional<int> page,
                                                Optional<int> size);
  void PostUserGroupInvite(std::string id);
  void DeleteUserGroupInvite(std::string id);
  void PostUserGroupAcceptInvite(std::string id);
  void PostUserGroupChangeOwner(std::string id);
  void PostUserGroupKick(Text id);
  void PostUserGroupLeave();
  PageDtoUserGroupMatchOfferDto GetUserGroupOffer();
  void PostUserGroupCreateOffer(SearchMatchRequestDto match);
  void PostUserGroupOfferAccept(UserAcceptMatchOfferDto answer);
  void PostUserGroupOfferCancel();

 private:
  struct Invite {
    UserGroupInviteType type;
    Instant since;
  };
  struct Offer {
    SearchMatchRequestDto match;
    Instant since;
    std::vector<Text> accepted = {}, declined = {};
  };
  const std::string& Me() const { return _player.Id(); }
  bool IsMember(const std::string& id) const { return std::ranges::count(_members, id); }
  bool IsOwner(const std::string& id) const { return !_members.empty() && _members.front() == id; }
  void CheckOwner(const char* what) const;
  void Join(const std::string& id);
  void Leave(const std::string& id, UserEventDataGroupMemberLeaveCauseType cause);
  void End(UserEventDataGroupRemoveCause cause);
  void TellOwner(const std::string& id) const;  // whether this member is it now
  bool FollowsHabit(const std::string& id);     // unless there is nothing that they would do now
  Optional<SearchMatchRequestDto> NextOffer();
  int SecondsLeft(const Invite& invite) const;
  void AddInvite(const std::string& id, UserGroupInviteType type);
  void EndInvite(const std::string& id, UserEventDataGroupInviteEventType event);
  const Invite& FindInvite(const std::string& id, UserGroupInviteType type) const;
  void MakeOffer(SearchMatchRequestDto match);
  void EndOffer(UserEventDataGroupOfferRemoveCause cause);
  void Play();
  Player& _player;
  People& _people;
  Matches& _matches;
  std::vector<std::string> _members;  // the owner first; empty without a group
  Instant _quietSince{};              // neither a match nor an offer, and nobody has joined or done anything
  std::size_t _offersMade = 0;        // by the owner who has invited the player
  std::map<std::string, Invite> _invites;
  Optional<Offer> _offer;
};
}  // namespace Quarnel::Api::StandIn
