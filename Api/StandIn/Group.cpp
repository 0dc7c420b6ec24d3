#include "Api/StandIn/Group.h"

namespace Quarnel::Api::StandIn {
using InviteEvent = UserEventDataGroupInviteEventType;
using MemberEvent = UserEventDataGroupMemberEventType;
using OfferEvent = UserEventDataGroupOfferEventType;
using LeaveCause = UserEventDataGroupMemberLeaveCauseType;
using RemoveCause = UserEventDataGroupRemoveCause;
using OfferEnd = UserEventDataGroupOfferRemoveCause;
using Tables::Answer, Tables::Habit;

void Group::Advance() {
  const auto isDue = [&](Instant since, auto after) { return player_.now >= since + after; };
  for (const auto& [id, invite] : std::map(invites_)) {
    const Answer answer = people_.AnswerOf(id);
    if (isDue(invite.since, Tables::invitationLasts))
      EndInvite(id, InviteEvent::InviteExpired);
    else if (invite.type == UserGroupInviteType::Outgoing && answer != Answer::Never &&
             isDue(invite.since, Tables::answerTakes))
      AnswersGroupInvite(id, answer == Answer::Accepts);
  }
  for (const std::string& id : std::vector(members_))
    if (offer_ && id != Me() && !std::ranges::count(offer_->accepted, Text(id)) &&
        people_.AnswerOf(id) != Answer::Never && isDue(offer_->since, Tables::answerTakes))
      AnswersOffer(id, people_.AnswerOf(id) == Answer::Accepts);
  if (offer_ && isDue(offer_->since, Tables::offerLasts))
    EndOffer(OfferEnd::Cancelled);

  if (members_.empty() || offer_ || matches_.IsBusy()) {
    quietSince_ = player_.now;
  } else if (isDue(quietSince_, Tables::habitTakes)) {
    quietSince_ = player_.now;
    for (const std::string& id : std::vector(members_))
      if (FollowsHabit(id))
        break;
  }
}
bool Group::FollowsHabit(const std::string& id) {
  const Habit habit = id != Me() ? people_.HabitOf(id) : Habit::Stays;
  if (habit == Habit::Leaves)
    LeavesGroup(id);
  else if (habit == Habit::Stays || !IsOwner(id))
    return false;
  else if (habit == Habit::HandsOver)
    BecomesOwner(Me());
  else if (habit == Habit::Kicks)
    IsKicked();
  else if (const auto offer = NextOffer())
    OfferArrives(*offer);
  else
    LeavesGroup(id);
  return true;
}
Optional<SearchMatchRequestDto> Group::NextOffer() {
  while (offersMade_ < Tables::offers.size())
    if (const SearchMatchRequestDto& next = Tables::offers[offersMade_++]; matches_.IsForPlayer(*next.Type))
      return next;
  return {};
}

// ---- members
UserGroupDto Group::GetUserGroupInfo() {
  UserGroupDto group{.Members = {{}}};
  for (const std::string& id : members_)
    group.Members->push_back(UserGroupMemberDto{.User = people_.Person(id), .Owner = IsOwner(id)});
  return group;
}
void Group::CheckOwner(const char* what) const {
  if (!IsOwner(Me()))
    throw Refusal{400, std::string("Only the owner of a group can ") + what};
}
void Group::Join(const std::string& id) {
  quietSince_ = player_.now;
  if (members_.empty()) {
    members_ = {Me(), id};
    return player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
  }
  members_.push_back(id);
  player_.Tell(UserEventDataGroupMember{.User = people_.Person(id), .EventType = MemberEvent::Join, .Owner = false});
}
void Group::Leave(const std::string& id, LeaveCause cause) {
  EndOffer(OfferEnd::Cancelled);
  const bool wasOwner = IsOwner(id);
  std::erase(members_, id);
  player_.Tell(
      UserEventDataGroupMember{.User = people_.Person(id), .EventType = MemberEvent::Leave, .LeaveCause = cause});
  if (members_.size() < 2)
    End(RemoveCause::Dismiss);
  else if (wasOwner)
    TellOwner(members_.front(), true);
}
void Group::End(RemoveCause cause) {
  EndOffer(OfferEnd::Cancelled);
  members_.clear();
  player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Remove, .RemoveCause = cause});
}
void Group::LeavesGroup(const std::string& id) {
  if (id == Me() || !IsMember(id))
    throw Refusal{404, id + " is in no group of the player"};
  Leave(id, LeaveCause::LeaveSelf);
}
void Group::IsKicked() {
  if (members_.empty() || IsOwner(Me()))
    throw Refusal{400, "The player is in nobody's group"};
  player_.Tell(UserEventDataGroupMember{
      .User = people_.Person(Me()), .EventType = MemberEvent::Leave, .LeaveCause = LeaveCause::KickByOwner});
  End(RemoveCause::Leave);
}
void Group::BecomesOwner(const std::string& id) {
  const auto next = std::ranges::find(members_, id);
  if (next == members_.end())
    throw Refusal{404, id + " is in no group of the player"};
  TellOwner(members_.front(), false);
  std::iter_swap(members_.begin(), next);
  TellOwner(members_.front(), true);
}
void Group::TellOwner(const std::string& id, bool isOwner) const {
  player_.Tell(
      UserEventDataGroupMember{.User = people_.Person(id), .EventType = MemberEvent::Update, .Owner = isOwner});
}
void Group::PostUserGroupLeave() {
  if (members_.empty())
    throw Refusal{400, "There is no group"};
  End(IsOwner(Me()) ? RemoveCause::Dismiss : RemoveCause::Leave);
}
void Group::PostUserGroupKick(Text id) {
  CheckOwner("remove a member");
  if (!id || id == Me() || !IsMember(*id))
    throw Refusal{404, "There is no such member"};
  Leave(*id, LeaveCause::KickByOwner);
}
void Group::PostUserGroupChangeOwner(std::string id) {
  CheckOwner("make a member the owner");
  BecomesOwner(id);
}

// ---- invitations
int Group::SecondsLeft(const Invite& invite) const {
  return static_cast<int>(
      std::chrono::ceil<std::chrono::seconds>(invite.since + Tables::invitationLasts - player_.now).count());
}
PageDtoUserGroupInviteDto Group::GetUserGroupInvites(Optional<UserGroupInviteType> type, Optional<int> page,
                                                     Optional<int> size) {
  std::vector<UserGroupInviteDto> found;
  for (const auto& [id, invite] : invites_)
    if (!type || *type == invite.type)
      found.push_back(
          {.User = people_.Person(id), .InviteType = invite.type, .ExpiredAfterSeconds = SecondsLeft(invite)});
  return PageOf<PageDtoUserGroupInviteDto>(found, page, size);
}
void Group::AddInvite(const std::string& id, UserGroupInviteType type) {
  const UserProfileDto person = people_.Person(id);
  const Invite& invite = invites_[id] = {type, player_.now};
  player_.Tell(UserEventDataGroupInvite{
      .User = person,
      .EventType = type == UserGroupInviteType::Incoming ? InviteEvent::IncomingInvite : InviteEvent::OutgoingInvite,
      .ExpiredAfterSeconds = SecondsLeft(invite)});
}
void Group::EndInvite(const std::string& id, InviteEvent event) {
  invites_.erase(id);
  player_.Tell(UserEventDataGroupInvite{.User = people_.Person(id), .EventType = event});
}
const Group::Invite& Group::FindInvite(const std::string& id, UserGroupInviteType type) const {
  const auto found = invites_.find(id);
  return found != invites_.end() && found->second.type == type ? found->second
                                                               : throw Refusal{404, "There is no such invitation"};
}
void Group::GroupInviteArrives(const std::string& id) {
  if (IsMember(id) || invites_.contains(id))
    throw Refusal{400, id + " is in the group, or there is an invitation already"};
  AddInvite(id, UserGroupInviteType::Incoming);
}
void Group::GroupInviteIsTakenBack(const std::string& id) {
  FindInvite(id, UserGroupInviteType::Incoming);
  EndInvite(id, InviteEvent::IncomingInviteCancelled);
}
void Group::PostUserGroupInvite(std::string id) {
  if (!members_.empty())
    CheckOwner("invite");
  if (id == Me() || IsMember(id) || invites_.contains(id))
    throw Refusal{400, "This player is in the group, or there is an invitation already"};
  if (members_.size() >= Tables::groupSize)
    throw Refusal{400, "The group is full"};
  AddInvite(id, UserGroupInviteType::Outgoing);
}
void Group::DeleteUserGroupInvite(std::string id) {
  const auto found = invites_.find(id);
  if (found == invites_.end())
    throw Refusal{404, "There is no such invitation"};
  EndInvite(id, found->second.type == UserGroupInviteType::Incoming ? InviteEvent::IncomingInviteDeclined
                                                                    : InviteEvent::OutgoingInviteCancelled);
}
void Group::AnswersGroupInvite(const std::string& id, bool accepts) {
  FindInvite(id, UserGroupInviteType::Outgoing);
  const bool canJoin = members_.empty() || (IsOwner(Me()) && members_.size() < Tables::groupSize);
  EndInvite(id, accepts && canJoin ? InviteEvent::OutgoingInviteAccepted : InviteEvent::OutgoingInviteDeclined);
  if (accepts && canJoin)
    Join(id);
}
void Group::PostUserGroupAcceptInvite(std::string id) {
  FindInvite(id, UserGroupInviteType::Incoming);
  if (!members_.empty())
    End(IsOwner(Me()) ? RemoveCause::Dismiss : RemoveCause::Leave);
  EndInvite(id, InviteEvent::IncomingInviteAccepted);
  members_ = {id, Me()};
  offersMade_ = 0;
  player_.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
}

// ---- the offer
PageDtoUserGroupMatchOfferDto Group::GetUserGroupOffer() {
  std::vector<UserGroupMatchOfferDto> offers;
  if (offer_) {
    UserGroupMatchOfferDto& dto =
        offers.emplace_back(UserGroupMatchOfferDto{.MatchType = offer_->match.Type,
                                                   .Bid = offer_->match.Bid,
                                                   .NetworkVersion = offer_->match.NetworkVersion,
                                                   .OfferedUsers = {{}},
                                                   .AcceptedUsers = offer_->accepted,
                                                   .DeclinedUsers = offer_->declined});
    for (const std::string& id : members_)
      dto.OfferedUsers->push_back(people_.Person(id));
  }
  return PageOf<PageDtoUserGroupMatchOfferDto>(offers, {}, {});
}
void Group::MakeOffer(SearchMatchRequestDto match) {
  const std::string& owner = members_.front();
  EndOffer(OfferEnd::Cancelled);
  offer_ = Offer{.match = std::move(match), .since = player_.now, .accepted = {owner}};
  player_.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferCreated, .UserUniqueId = owner});
}
void Group::OfferArrives(SearchMatchRequestDto match) {
  if (members_.empty() || IsOwner(Me()))
    throw Refusal{400, "The player is in nobody's group"};
  match.TankId.reset();  // that is for the player to choose
  MakeOffer(std::move(match));
}
void Group::OfferIsTakenBack() {
  if (!offer_ || IsOwner(Me()))
    throw Refusal{404, "Nobody has offered a match"};
  EndOffer(OfferEnd::Cancelled);
}
void Group::PostUserGroupCreateOffer(SearchMatchRequestDto match) {
  CheckOwner("offer a match");
  matches_.CheckSearch(match);
  MakeOffer(std::move(match));
}
void Group::AnswersOffer(const std::string& id, bool accepts) {
  if (!offer_ || !IsMember(id))
    throw Refusal{404, "There is no offer for " + id};
  if (std::ranges::count(offer_->accepted, Text(id)) && accepts)
    return;
  player_.Tell(UserEventDataGroupOffer{.EventType = accepts ? OfferEvent::MemberAccept : OfferEvent::MemberCancel,
                                       .UserUniqueId = id});
  (accepts ? offer_->accepted : offer_->declined).push_back(id);
  if (!accepts)
    EndOffer(OfferEnd::CancelledByUser);
  else if (offer_->accepted.size() == members_.size())
    Play();
}
void Group::Play() {
  std::vector<UserProfileDto> others;
  for (const std::string& id : members_)
    if (id != Me())
      others.push_back(people_.Person(id));
  const SearchMatchRequestDto match = offer_->match;
  try {
    matches_.Search(match, others);
    EndOffer(OfferEnd::Executed);
  } catch (const Refusal&) {  // the player has spent money or fuel meanwhile
    EndOffer(OfferEnd::Cancelled);
  }
}
void Group::PostUserGroupOfferAccept(UserAcceptMatchOfferDto answer) {
  if (!offer_)
    throw Refusal{404, "There is no offer any more"};
  SearchMatchRequestDto match = offer_->match;
  if (answer.TankId)
    match.TankId = answer.TankId;
  matches_.CheckSearch(match);
  offer_->match = std::move(match);
  AnswersOffer(Me(), true);
}
void Group::PostUserGroupOfferCancel() { AnswersOffer(Me(), false); }
void Group::EndOffer(OfferEnd cause) {
  if (!offer_)
    return;
  offer_.reset();
  player_.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferRemoved, .OfferRemoveCause = cause});
}
}  // namespace Quarnel::Api::StandIn
