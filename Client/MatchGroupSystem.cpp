#include "Client/MatchGroupSystem.h"
#include "Client/GameUtils.h"
#include "Client/UserProfileDtoUtils.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::Client {
using namespace UserProfileDtoUtils;

MatchGroupSystem::MatchGroupSystem()
    : DataSystem(WhenCut::DropsReload, {UserEventType::OtherProfile, UserEventType::Group, UserEventType::GroupInvite,
                                        UserEventType::GroupMember, UserEventType::GroupOffer}) {}
void MatchGroupSystem::Clear() {
  GroupInvites.clear();
  GroupMembers.clear();
  GroupMatchMatchOffer = nullptr;
}

// ---- reloading
Task<> MatchGroupSystem::RefreshGroupAsync() {
  const auto group = co_await Fresh([] { return Backend().Game().GetUserGroupInfoAsync(); });
  GroupMembers.merge(Present(group->Members), IdOf<UserGroupMemberDto>);
  if (group->Members && !group->Members->empty())
    co_await RefreshGroupOfferAsync();
  else
    GroupMatchMatchOffer = nullptr;
}
Task<> MatchGroupSystem::RefreshGroupOfferAsync() {
  const auto page = co_await Fresh([] { return Backend().Game().GetUserGroupOfferAsync(); });
  const auto offers = ItemsOf(page->Content);
  GroupMatchMatchOffer = offers.empty() ? nullptr : Shared(offers[0]);
}
Task<> MatchGroupSystem::RefreshGroupInvitesAsync() {
  const auto all = co_await Fresh([] {
    return ReadPages<UserGroupInviteDto>(
        50, [](int page, int size) { return Backend().Game().GetUserGroupInvitesAsync({}, page, size); });
  });
  GroupInvites.merge(all, IdOf<UserGroupInviteDto>);
}

// ---- live events
void MatchGroupSystem::OnUserEvent(const UserEvent& event) {
  if (event.Data)
    std::visit(
        [this](const auto& payload) {
          if constexpr (requires { OnEvent(payload); })
            OnEvent(payload);
        },
        *event.Data);
}
void MatchGroupSystem::OnEvent(const UserEventDataGroup& event) {
  if (event.EventType == UserEventDataGroupEventType::Remove)
    GroupMembers.clear();
  else if (event.EventType == UserEventDataGroupEventType::Create)
    Fetch("group", [this] { return RefreshGroupAsync(); });
  onGroupEvent(event);
}
void MatchGroupSystem::OnEvent(const UserEventDataGroupMember& event) {
  using enum UserEventDataGroupMemberEventType;
  const Text id = IdOf(event);
  if (!id)
    return;
  if (event.EventType == Leave)
    GroupMembers.remove(*id);
  else if (event.EventType == Join || (event.EventType == Update && event.Owner && GroupMembers[*id]))
    GroupMembers.put(*id, UserGroupMemberDto{.User = event.User, .Owner = event.Owner.value_or(false)});
  onGroupMemberEvent(event);
}
void MatchGroupSystem::OnEvent(const UserEventDataGroupInvite& event) {
  if (const Text id = IdOf(event)) {
    const auto put = [&](UserGroupInviteType type) {
      GroupInvites.put(
          *id,
          UserGroupInviteDto{.User = event.User, .InviteType = type, .ExpiredAfterSeconds = event.ExpiredAfterSeconds});
    };
    switch (event.EventType) {
      using enum UserEventDataGroupInviteEventType;
      case IncomingInvite: put(UserGroupInviteType::Incoming); break;
      case OutgoingInvite: put(UserGroupInviteType::Outgoing); break;
      case IncomingInviteAccepted:
      case OutgoingInviteAccepted:
      case IncomingInviteDeclined:
      case OutgoingInviteDeclined:
      case IncomingInviteCancelled:
      case OutgoingInviteCancelled:
      case InviteExpired: GroupInvites.remove(*id); break;
    }
  }
  onGroupInviteEvent(event);
}
void MatchGroupSystem::OnEvent(const UserEventDataGroupOffer& event) {
  using enum UserEventDataGroupOfferEventType;
  switch (event.EventType) {
    case OfferCreated: Fetch("offer", [this] { return RefreshGroupOfferAsync(); }); break;
    case MemberAccept: AddAnswer(&UserGroupMatchOfferDto::AcceptedUsers, event.UserUniqueId); break;
    case MemberCancel: AddAnswer(&UserGroupMatchOfferDto::DeclinedUsers, event.UserUniqueId); break;
    case OfferRemoved: GroupMatchMatchOffer = nullptr; break;
  }
  onGroupOfferEvent(event);
}
void MatchGroupSystem::AddAnswer(List<Text> UserGroupMatchOfferDto::* answers, const Text& userUniqueId) {
  const auto known = GroupMatchMatchOffer();
  if (!known || !userUniqueId)
    return;
  UserGroupMatchOfferDto offer = *known;
  List<Text>& users = offer.*answers;
  if (!users)
    users.emplace();
  if (std::ranges::count(*users, userUniqueId))
    return;
  users->push_back(userUniqueId);
  GroupMatchMatchOffer = std::move(offer);
}
void MatchGroupSystem::OnEvent(const UserEventDataOtherProfile& event) {
  if (const auto changed = ChangedItem(GroupInvites, event))
    GroupInvites.put(*event.UniqueId, changed);
  if (const auto changed = ChangedItem(GroupMembers, event))
    GroupMembers.put(*event.UniqueId, changed);
}

// ---- what the player asks for
Task<> MatchGroupSystem::SendInviteAsync(std::string userUniqueId) {
  return WithEvent(Backend().Game().PostUserGroupInviteAsync(userUniqueId),
                   [=, this] { return GroupInvites[userUniqueId] || GroupMembers[userUniqueId]; });
}
Task<> MatchGroupSystem::DeleteInviteAsync(std::string userUniqueId) {
  return EndWithEvent(Backend().Game().DeleteUserGroupInviteAsync(userUniqueId),
                      [=, this] { return !GroupInvites[userUniqueId]; });
}
Task<> MatchGroupSystem::AcceptGroupInviteAsync(std::string userUniqueId) {
  return WithEvent(Backend().Game().PostUserGroupAcceptInviteAsync(userUniqueId),
                   [=, this] { return !GroupInvites[userUniqueId]; });
}
Task<> MatchGroupSystem::KickFromGroupAsync(std::string userUniqueId) {
  return EndWithEvent(Backend().Game().PostUserGroupKickAsync(userUniqueId),
                      [=, this] { return !GroupMembers[userUniqueId]; });
}
Task<> MatchGroupSystem::LeaveGroupAsync() {
  return EndWithEvent(Backend().Game().PostUserGroupLeaveAsync(), [this] { return GroupMembers.size() == 0; });
}
Task<> MatchGroupSystem::SetGroupOwnerAsync(std::string userUniqueId) {
  return WithEvent(Backend().Game().PostUserGroupChangeOwnerAsync(userUniqueId), [=, this] {
    const auto member = GroupMembers[userUniqueId];
    return member && member->Owner;
  });
}
Task<> MatchGroupSystem::CreateGroupMatchOfferAsync(Text tankId, std::string matchType, Decimal bid) {
  const SearchMatchRequestDto match{
      .TankId = tankId, .Type = matchType, .Bid = bid, .NetworkVersion = Match::NetworkVersion::Version};
  return WithEvent(Backend().Game().PostUserGroupCreateOfferAsync(match),
                   [this] { return bool(GroupMatchMatchOffer()); });
}
Task<> MatchGroupSystem::AcceptGroupOfferAsync(Text tankId) {
  return WithEvent(Backend().Game().PostUserGroupOfferAcceptAsync(UserAcceptMatchOfferDto{.TankId = tankId}),
                   [this] { return HasAnswered(&UserGroupMatchOfferDto::AcceptedUsers); });
}
Task<> MatchGroupSystem::CancelGroupOfferAsync() {
  return EndWithEvent(Backend().Game().PostUserGroupOfferCancelAsync(),
                      [this] { return HasAnswered(&UserGroupMatchOfferDto::DeclinedUsers); });
}
bool MatchGroupSystem::HasAnswered(List<Text> UserGroupMatchOfferDto::* answers) const {
  const auto offer = GroupMatchMatchOffer();
  const auto me = GameUtils::TryGetMeMember(*this);
  const List<Text> users = offer ? (*offer).*answers : List<Text>();
  return !offer || (me && users && std::ranges::count(*users, IdOf(*me)) > 0);
}
}  // namespace Quarnel::Client
