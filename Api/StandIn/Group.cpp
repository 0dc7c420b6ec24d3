/*
 * Plays the part of the group service for one player: it holds the group's members, the open
 * invitations and at most one match offer, and tells the player of changes by events. Requests of
 * the player and actions of the other people end in the same few helpers, which change the state
 * and then send the event. Advance lets time pass: it expires invitations and offers, answers for
 * the others, and lets a member act when the group has been quiet for long enough. An offer that
 * all members have accepted goes on to the matches as a search.
 */
#include "Api/StandIn/Group.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::Api::StandIn {
using InviteEvent = UserEventDataGroupInviteEventType;
using MemberEvent = UserEventDataGroupMemberEventType;
using OfferEvent = UserEventDataGroupOfferEventType;
using LeaveCause = UserEventDataGroupMemberLeaveCauseType;
using RemoveCause = UserEventDataGroupRemoveCause;
using OfferEnd = UserEventDataGroupOfferRemoveCause;
using Tables::Answer, Tables::Habit;

void Group::Advance() {
  const auto isDue = [&](Instant since, auto after) { return _player.now >= since + after; };
  // Goes through a copy, because ending an invitation erases it from the map. Expiry is checked
  // before the answer, so an invitation that is due for both runs out.
  for (const auto& [id, invite] : std::map(_invites)) {
    const Answer answer = _people.AnswerOf(id);
    if (isDue(invite.since, Tables::invitationLasts))
      EndInvite(id, InviteEvent::InviteExpired);
    else if (invite.type == UserGroupInviteType::Outgoing && answer != Answer::Never &&
             isDue(invite.since, Tables::answerTakes))
      AnswersGroupInvite(id, answer == Answer::Accepts);
  }
  // The offer is looked at again for each member, since one answer may end it: a refusal removes
  // it, and the last acceptance starts the match.
  for (const std::string& id : std::vector(_members))
    if (_offer && id != Me() && !std::ranges::count(_offer->accepted, Text(id)) &&
        _people.AnswerOf(id) != Answer::Never && isDue(_offer->since, Tables::answerTakes))
      AnswersOffer(id, _people.AnswerOf(id) == Answer::Accepts);
  if (_offer && isDue(_offer->since, Tables::offerLasts))
    EndOffer(OfferEnd::Cancelled);

  // The quiet time starts anew for as long as there is no group, or an offer or a match is going
  // on. Habits therefore wait the full habitTakes after the last of these.
  if (_members.empty() || _offer || _matches.IsBusy()) {
    _quietSince = _player.now;
  } else if (isDue(_quietSince, Tables::habitTakes)) {
    _quietSince = _player.now;
    // At most one member acts in each quiet period. The copy is needed because a member who leaves
    // is erased from _members while the id is still in use.
    for (const std::string& id : std::vector(_members))
      if (FollowsHabit(id))
        break;
  }
}
// Tells whether the member did something. Any other member may leave by habit, but the remaining
// habits work only for the owner. An owner who has run out of offers leaves too.
bool Group::FollowsHabit(const std::string& id) {
  const Habit habit = id != Me() ? _people.HabitOf(id) : Habit::Stays;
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
  // Offers that are not for the player are used up as well. If the second of three is such a one,
  // the calls give the first, then the third, then nothing.
  while (_offersMade < Tables::offers.size())
    if (const SearchMatchRequestDto& next = Tables::offers[_offersMade++]; _matches.IsForPlayer(*next.Type))
      return next;
  return {};
}

// ---- members
UserGroupDto Group::GetUserGroupInfo() {
  UserGroupDto group{.Members = {{}}};
  for (const std::string& id : _members)
    group.Members->push_back(UserGroupMemberDto{.User = _people.Person(id), .Owner = IsOwner(id)});
  return group;
}
// Refuses also when there is no group, as nobody is the owner then.
void Group::CheckOwner(const char* what) const {
  if (!IsOwner(Me()))
    throw Refusal{400, std::string("Only the owner of a group can ") + what};
}
void Group::Join(const std::string& id) {
  _quietSince = _player.now;
  // The first to join founds the group, with the player in front as its owner. That is told as one
  // Create event, without a Join event for the member.
  if (_members.empty()) {
    _members = {Me(), id};
    return _player.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
  }
  _members.push_back(id);
  _player.Tell(UserEventDataGroupMember{.User = _people.Person(id), .EventType = MemberEvent::Join, .Owner = false});
}
void Group::Leave(const std::string& id, LeaveCause cause) {
  // The offer goes first: it counts acceptances against the number of members, which is about to
  // change.
  EndOffer(OfferEnd::Cancelled);
  // Has to be asked before the erasure, because the owner is whoever stands first. When A leaves
  // A, B, C, the group passes to B.
  const bool wasOwner = IsOwner(id);
  std::erase(_members, id);
  _player.Tell(
      UserEventDataGroupMember{.User = _people.Person(id), .EventType = MemberEvent::Leave, .LeaveCause = cause});
  // One person alone is no group, so the departure of the second last member also ends it.
  if (_members.size() < 2)
    End(RemoveCause::Dismiss);
  else if (wasOwner)
    TellOwner(_members.front());
}
void Group::End(RemoveCause cause) {
  EndOffer(OfferEnd::Cancelled);
  _members.clear();
  _player.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Remove, .RemoveCause = cause});
}
void Group::LeavesGroup(const std::string& id) {
  if (id == Me() || !IsMember(id))
    throw Refusal{404, id + " is in no group of the player"};
  Leave(id, LeaveCause::LeaveSelf);
}
void Group::IsKicked() {
  if (_members.empty() || IsOwner(Me()))
    throw Refusal{400, "The player is in nobody's group"};
  _player.Tell(UserEventDataGroupMember{
      .User = _people.Person(Me()), .EventType = MemberEvent::Leave, .LeaveCause = LeaveCause::KickByOwner});
  End(RemoveCause::Leave);
}
void Group::BecomesOwner(const std::string& id) {
  const auto next = std::ranges::find(_members, id);
  if (next == _members.end())
    throw Refusal{404, id + " is in no group of the player"};
  // Changes places with the owner: A, B, C becomes C, B, A when C takes over. After the swap next
  // points at the former owner, and both events then tell the new state.
  std::iter_swap(_members.begin(), next);
  TellOwner(*next);  // the one before
  TellOwner(id);
}
void Group::TellOwner(const std::string& id) const {
  _player.Tell(
      UserEventDataGroupMember{.User = _people.Person(id), .EventType = MemberEvent::Update, .Owner = IsOwner(id)});
}
void Group::PostUserGroupLeave() {
  if (_members.empty())
    throw Refusal{400, "There is no group"};
  // When the player leaves as the owner, the group is dissolved and not handed on, unlike in
  // Leave.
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
  // Rounded up, so that an invitation with 0.2 seconds to go still shows 1 and not 0.
  return static_cast<int>(
      std::chrono::ceil<std::chrono::seconds>(invite.since + Tables::invitationLasts - _player.now).count());
}
PageDtoUserGroupInviteDto Group::GetUserGroupInvites(Optional<UserGroupInviteType> type, Optional<int> page,
                                                     Optional<int> size) {
  std::vector<UserGroupInviteDto> found;
  for (const auto& [id, invite] : _invites)
    if (!type || *type == invite.type)
      found.push_back(
          {.User = _people.Person(id), .InviteType = invite.type, .ExpiredAfterSeconds = SecondsLeft(invite)});
  return PageOf<PageDtoUserGroupInviteDto>(found, page, size);
}
void Group::AddInvite(const std::string& id, UserGroupInviteType type) {
  // The person is looked up before anything is stored, so a lookup that throws leaves no
  // invitation behind.
  const UserProfileDto person = _people.Person(id);
  const Invite& invite = _invites[id] = {type, _player.now};
  _player.Tell(UserEventDataGroupInvite{
      .User = person,
      .EventType = type == UserGroupInviteType::Incoming ? InviteEvent::IncomingInvite : InviteEvent::OutgoingInvite,
      .ExpiredAfterSeconds = SecondsLeft(invite)});
}
// The id must not refer to the key in _invites, as it is still used after the erasure.
void Group::EndInvite(const std::string& id, InviteEvent event) {
  _invites.erase(id);
  _player.Tell(UserEventDataGroupInvite{.User = _people.Person(id), .EventType = event});
}
// An invitation in the other direction counts as none. The reference holds only until the
// invitation is erased; several callers want just the check.
const Group::Invite& Group::FindInvite(const std::string& id, UserGroupInviteType type) const {
  const auto found = _invites.find(id);
  return found != _invites.end() && found->second.type == type ? found->second
                                                               : throw Refusal{404, "There is no such invitation"};
}
void Group::GroupInviteArrives(const std::string& id) {
  if (id == Me())
    throw Refusal{400, "Players can't invite themselves"};
  if (IsMember(id) || _invites.contains(id))
    throw Refusal{400, id + " is in the group, or there is an invitation already"};
  AddInvite(id, UserGroupInviteType::Incoming);
}
void Group::GroupInviteIsTakenBack(const std::string& id) {
  FindInvite(id, UserGroupInviteType::Incoming);
  EndInvite(id, InviteEvent::IncomingInviteCancelled);
}
void Group::PostUserGroupInvite(std::string id) {
  // Without a group anybody may invite: the player becomes the owner once somebody joins.
  if (!_members.empty())
    CheckOwner("invite");
  if (id == Me() || IsMember(id) || _invites.contains(id))
    throw Refusal{400, "This player is in the group, or there is an invitation already"};
  // Only members count here, not open invitations, so more people can be invited than there are
  // places. AnswersGroupInvite checks the size again.
  if (_members.size() >= Tables::groupSize)
    throw Refusal{400, "The group is full"};
  AddInvite(id, UserGroupInviteType::Outgoing);
}
void Group::DeleteUserGroupInvite(std::string id) {
  const auto found = _invites.find(id);
  if (found == _invites.end())
    throw Refusal{404, "There is no such invitation"};
  EndInvite(id, found->second.type == UserGroupInviteType::Incoming ? InviteEvent::IncomingInviteDeclined
                                                                    : InviteEvent::OutgoingInviteCancelled);
}
void Group::AnswersGroupInvite(const std::string& id, bool accepts) {
  FindInvite(id, UserGroupInviteType::Outgoing);
  // The group may have filled up or changed its owner since the invitation. An acceptance that
  // comes too late is told as a refusal.
  const bool canJoin = _members.empty() || (IsOwner(Me()) && _members.size() < Tables::groupSize);
  EndInvite(id, accepts && canJoin ? InviteEvent::OutgoingInviteAccepted : InviteEvent::OutgoingInviteDeclined);
  if (accepts && canJoin)
    Join(id);
}
void Group::PostUserGroupAcceptInvite(std::string id) {
  // Checked before the old group is given up, so a wrong id doesn't cost the player that group.
  FindInvite(id, UserGroupInviteType::Incoming);
  if (!_members.empty())
    End(IsOwner(Me()) ? RemoveCause::Dismiss : RemoveCause::Leave);
  EndInvite(id, InviteEvent::IncomingInviteAccepted);
  // The one who invited comes first and so is the owner; the list of offers begins again for them.
  _members = {id, Me()};
  _offersMade = 0;
  _player.Tell(UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
}

// ---- the offer
MatchmakingStateDto Group::MatchmakingSearch(SearchMatchRequestDto request) {
  if (!_members.empty())
    throw Refusal{400, IsOwner(Me()) ? "Offer this match to the group" : "Only group owner can start battle"};
  _matches.Search(std::move(request), {});
  return _matches.MatchmakingInfo();
}
PageDtoUserGroupMatchOfferDto Group::GetUserGroupOffer() {
  std::vector<UserGroupMatchOfferDto> offers;
  if (_offer) {
    UserGroupMatchOfferDto& dto =
        offers.emplace_back(UserGroupMatchOfferDto{.MatchType = _offer->match.Type,
                                                   .Bid = _offer->match.Bid,
                                                   .NetworkVersion = _offer->match.NetworkVersion,
                                                   .OfferedUsers = {{}},
                                                   .AcceptedUsers = _offer->accepted,
                                                   .DeclinedUsers = _offer->declined});
    for (const std::string& id : _members)
      dto.OfferedUsers->push_back(_people.Person(id));
  }
  return PageOf<PageDtoUserGroupMatchOfferDto>(offers, {}, {});
}
void Group::MakeOffer(SearchMatchRequestDto match) {
  const std::string& owner = _members.front();
  // A new offer replaces the one before, whose removal is told first. The owner counts as having
  // accepted, so only the others still have to answer.
  EndOffer(OfferEnd::Cancelled);
  _offer = Offer{.match = std::move(match), .since = _player.now, .accepted = {owner}};
  _player.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferCreated, .UserUniqueId = owner});
}
void Group::OfferArrives(SearchMatchRequestDto match) {
  if (_members.empty() || IsOwner(Me()))
    throw Refusal{400, "The player is in nobody's group"};
  Matches::ModeNamed(match.Type);
  match.TankId.reset();  // that is for the player to choose
  match.NetworkVersion = Match::NetworkVersion::Version;
  MakeOffer(std::move(match));
}
void Group::OfferIsTakenBack() {
  if (!_offer || IsOwner(Me()))
    throw Refusal{404, "Nobody has offered a match"};
  EndOffer(OfferEnd::Cancelled);
}
void Group::PostUserGroupCreateOffer(SearchMatchRequestDto match) {
  CheckOwner("offer a match");
  // Comes before MakeOffer, so that a refused match leaves a standing offer alone.
  _matches.CheckSearch(match, _members.size());
  MakeOffer(std::move(match));
}
void Group::AnswersOffer(const std::string& id, bool accepts) {
  if (!_offer || !IsMember(id))
    throw Refusal{404, "There is no offer for " + id};
  // A second acceptance must not be counted, or the sizes compared below would match too early. In
  // a group of three the list grows from the owner's 1 to 3, and then the match starts. Declining
  // after an acceptance is still possible and ends the offer.
  if (std::ranges::count(_offer->accepted, Text(id)) && accepts)
    return;
  _player.Tell(UserEventDataGroupOffer{.EventType = accepts ? OfferEvent::MemberAccept : OfferEvent::MemberCancel,
                                       .UserUniqueId = id});
  (accepts ? _offer->accepted : _offer->declined).push_back(id);
  if (!accepts)
    EndOffer(OfferEnd::CancelledByUser);
  else if (_offer->accepted.size() == _members.size())
    Play();
}
void Group::Play() {
  std::vector<UserProfileDto> others;
  for (const std::string& id : _members)
    if (id != Me())
      others.push_back(_people.Person(id));
  const SearchMatchRequestDto match = _offer->match;
  // The offer is told as executed only once the search has been taken. A refusal stops here and
  // cancels the offer, so it doesn't reach whoever gave the last answer.
  try {
    _matches.Search(match, others);
    EndOffer(OfferEnd::Executed);
  } catch (const Refusal&) {  // the player has spent money or fuel meanwhile
    EndOffer(OfferEnd::Cancelled);
  }
}
void Group::PostUserGroupOfferAccept(UserAcceptMatchOfferDto answer) {
  if (!_offer)
    throw Refusal{404, "There is no offer any more"};
  // The tank is put into a copy and checked there, so a refusal leaves the offer unchanged. Play
  // later searches with the tank stored here. Accepting again can still change the tank, although
  // the answer itself is then ignored.
  SearchMatchRequestDto match = _offer->match;
  if (answer.TankId)
    match.TankId = answer.TankId;
  _matches.CheckSearch(match, _members.size());
  _offer->match = std::move(match);
  AnswersOffer(Me(), true);
}
// This also serves an owner who withdraws their own offer, since one refusal by any member ends
// it.
void Group::PostUserGroupOfferCancel() { AnswersOffer(Me(), false); }
// Does nothing without an offer, so callers needn't ask first and no removal is told twice.
void Group::EndOffer(OfferEnd cause) {
  if (!_offer)
    return;
  _offer.reset();
  _player.Tell(UserEventDataGroupOffer{.EventType = OfferEvent::OfferRemoved, .OfferRemoveCause = cause});
}
}  // namespace Quarnel::Api::StandIn
