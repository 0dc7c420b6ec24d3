#include "Api/StandIn/Group.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
using InviteEvent = UserEventDataGroupInviteEventType;
using MemberEvent = UserEventDataGroupMemberEventType;
using OfferEvent = UserEventDataGroupOfferEventType;
using OfferEnd = UserEventDataGroupOfferRemoveCause;
static constexpr int inviteSeconds = 60;

// Members
UserGroupDto Group::GetUserGroupInfo() {
  UserGroupDto group{.Members = {{}}};
  for (const std::string& id : members_)
    group.Members->push_back(UserGroupMemberDto{.User = people_.Person(id), .Owner = id == members_.front()});
  return group;
}
void Group::Join(const std::string& id) {
  if (IsMember(id))
    return;
  members_.push_back(id);
  player_.Tell(UserEventDataGroupMember{
      .User = people_.Person(id), .EventType = MemberEvent::Join, .Owner = members_.size() == 1});
}
void Group::Leave(const std::string& id, UserEventDataGroupMemberLeaveCauseType cause) {
  std::erase(members_, id);
  player_.Tell(
      UserEventDataGroupMember{.User = people_.Person(id), .EventType = MemberEvent::Leave, .LeaveCause = cause});
  if (members_.size() < 2)
    End(UserEventDataGroupRemoveCause::Dismiss);
}
void Group::End(UserEventDataGroupRemoveCause cause) {
  EndOffer(OfferEnd::Cancelled);
  members_.clear();
  player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Remove, .RemoveCause = cause});
}
void Group::PostUserGroupLeave() {
  if (members_.empty())
    throw Refusal{400, "there is no group"};
  End(UserEventDataGroupRemoveCause::Leave);
}
void Group::PostUserGroupKick(Text id) {
  if (members_.empty() || members_.front() != Me() || !id || id == Me() || !IsMember(*id))
    throw Refusal{400, "only the owner can remove a member"};
  Leave(*id, UserEventDataGroupMemberLeaveCauseType::KickByOwner);
}
void Group::PostUserGroupChangeOwner(std::string id) {
  if (members_.empty() || members_.front() != Me() || !IsMember(id))
    throw Refusal{400, "only the owner can make a member the owner"};
  const std::string before = members_.front();
  std::iter_swap(members_.begin(), std::ranges::find(members_, id));
  for (const std::string& changed : {before, id})
    player_.Tell(UserEventDataGroupMember{
        .User = people_.Person(changed), .EventType = MemberEvent::Update, .Owner = changed == id});
}

// Invitations
PageDtoUserGroupInviteDto Group::GetUserGroupInvites(Optional<UserGroupInviteType> type, Optional<int> page,
                                                     Optional<int> size) {
  std::vector<UserGroupInviteDto> found;
  for (const auto& [id, kind] : invites_)
    if (!type || *type == kind)
      found.push_back({.User = people_.Person(id), .InviteType = kind, .ExpiredAfterSeconds = inviteSeconds});
  return PageOf<PageDtoUserGroupInviteDto>(found, page, size);
}
void Group::GroupInviteArrives(const std::string& id) {
  const UserProfileDto person = people_.Person(id);
  invites_[id] = UserGroupInviteType::Incoming;
  player_.Tell(UserEventDataGroupInvite{
      .User = person, .EventType = InviteEvent::IncomingInvite, .ExpiredAfterSeconds = inviteSeconds});
}
void Group::PostUserGroupInvite(std::string id) {
  const UserProfileDto person = people_.Person(id);
  if (!members_.empty() && (members_.front() != Me() || IsMember(id)))
    throw Refusal{400, "only the owner can invite, and only who isn't a member"};
  invites_[id] = UserGroupInviteType::Outgoing;
  player_.Tell(UserEventDataGroupInvite{
      .User = person, .EventType = InviteEvent::OutgoingInvite, .ExpiredAfterSeconds = inviteSeconds});
}
void Group::EndInvite(const std::string& id, InviteEvent incoming, InviteEvent outgoing) {
  const auto found = invites_.find(id);
  if (found == invites_.end())
    throw Refusal{404, "there is no such invitation"};
  const InviteEvent event = found->second == UserGroupInviteType::Incoming ? incoming : outgoing;
  invites_.erase(found);
  player_.Tell(UserEventDataGroupInvite{.User = people_.Person(id), .EventType = event});
}
void Group::DeleteUserGroupInvite(std::string id) {
  EndInvite(id, InviteEvent::IncomingInviteDeclined, InviteEvent::OutgoingInviteCancelled);
}
void Group::AnswersGroupInvite(const std::string& id, bool accepts) {
  if (!accepts)
    return EndInvite(id, InviteEvent::IncomingInviteCancelled, InviteEvent::OutgoingInviteDeclined);
  EndInvite(id, InviteEvent::IncomingInviteAccepted, InviteEvent::OutgoingInviteAccepted);
  if (!members_.empty())
    return Join(id);
  members_ = {Me(), id};
  player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
}
void Group::PostUserGroupAcceptInvite(std::string id) {
  const auto found = invites_.find(id);
  if (found == invites_.end() || found->second != UserGroupInviteType::Incoming)
    throw Refusal{404, "there is no invitation by " + id};
  EndInvite(id, InviteEvent::IncomingInviteAccepted, InviteEvent::OutgoingInviteAccepted);
  members_ = {id, Me()};
  player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
}

// The offer
PageDtoUserGroupMatchOfferDto Group::GetUserGroupOffer() {
  std::vector<UserGroupMatchOfferDto> offers;
  if (offered_) {
    UserGroupMatchOfferDto& offer =
        offers.emplace_back(UserGroupMatchOfferDto{.MatchType = offered_->Type,
                                                   .Bid = offered_->Bid,
                                                   .NetworkVersion = offered_->NetworkVersion,
                                                   .OfferedUsers = {{}},
                                                   .AcceptedUsers = accepted_,
                                                   .DeclinedUsers = declined_});
    for (const std::string& id : members_)
      offer.OfferedUsers->push_back(people_.Person(id));
  }
  return PageOf<PageDtoUserGroupMatchOfferDto>(offers, {}, {});
}
void Group::Offer(SearchMatchRequestDto match, const std::string& by) {
  offered_ = std::move(match);
  accepted_ = {by};
  declined_.clear();
  player_.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferCreated, .UserUniqueId = by});
}
void Group::OfferArrives(SearchMatchRequestDto match) {
  if (members_.empty() || members_.front() == Me())
    throw Refusal{400, "the player is in nobody's group"};
  match.TankId.reset();  // that is for the player to choose
  Offer(std::move(match), members_.front());
}
void Group::PostUserGroupCreateOffer(SearchMatchRequestDto match) {
  if (members_.empty() || members_.front() != Me())
    throw Refusal{400, "only the owner of a group can offer a match"};
  Offer(std::move(match), Me());
}
void Group::AnswersOffer(const std::string& id, bool accepts) {
  if (!offered_ || !IsMember(id))
    throw Refusal{404, "there is no offer for " + id};
  player_.Tell(UserEventDataGroupOffer{.EventType = accepts ? OfferEvent::MemberAccept : OfferEvent::MemberCancel,
                                       .UserUniqueId = id});
  (accepts ? accepted_ : declined_).push_back(id);
  if (!accepts)
    return EndOffer(OfferEnd::CancelledByUser);
  if (accepted_.size() < members_.size())
    return;
  const SearchMatchRequestDto match = *offered_;
  EndOffer(OfferEnd::Executed);
  matches_.MatchmakingSearch(match);
}
void Group::PostUserGroupOfferAccept(UserAcceptMatchOfferDto answer) {
  if (offered_)
    offered_->TankId = answer.TankId;
  AnswersOffer(Me(), true);
}
void Group::PostUserGroupOfferCancel() { AnswersOffer(Me(), false); }
void Group::EndOffer(OfferEnd cause) {
  if (!offered_)
    return;
  offered_.reset();
  player_.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferRemoved, .OfferRemoveCause = cause});
}
}  // namespace Quarnel::Api::StandIn
