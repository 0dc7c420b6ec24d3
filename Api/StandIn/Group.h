#pragma once
#include "Api/StandIn/Matches.h"
#include "Api/StandIn/People.h"

namespace Quarnel::Api::StandIn {
// Who plays together with the player, and the matches that they offer each other.
class Group {
 public:
  Group(Player& player, People& people, Matches& matches) : player_(player), people_(people), matches_(matches) {}

  void GroupInviteArrives(const std::string& id);
  void AnswersGroupInvite(const std::string& id, bool accepts);
  void OfferArrives(SearchMatchRequestDto match);  // by the owner of the player's group
  void AnswersOffer(const std::string& id, bool accepts);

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
  const std::string& Me() const { return *player_.account.UniqueId; }
  bool IsMember(const std::string& id) const { return std::ranges::count(members_, id); }
  void Join(const std::string& id);
  void Leave(const std::string& id, UserEventDataGroupMemberLeaveCauseType cause);
  void End(UserEventDataGroupRemoveCause cause);
  void EndInvite(const std::string& id, UserEventDataGroupInviteEventType incoming,
                 UserEventDataGroupInviteEventType outgoing);
  void Offer(SearchMatchRequestDto match, const std::string& by);
  void EndOffer(UserEventDataGroupOfferRemoveCause cause);
  Player& player_;
  People& people_;
  Matches& matches_;
  std::vector<std::string> members_;  // the owner first; empty without a group
  std::map<std::string, UserGroupInviteType> invites_;
  Optional<SearchMatchRequestDto> offered_;
  std::vector<Text> accepted_, declined_;
};
}  // namespace Quarnel::Api::StandIn
