/*
 * Shows the buttons for what the player can do with another one, and sends the request behind
 * each. display() gets the fitting actions from ActionsFor and locks the buttons while a request
 * runs. A click goes through DoAction to RequestOf, which picks the call. The number of a
 * ProfileAction is also the index of its button, so the enum and _buttons must keep the same
 * order.
 */
#include "Menu.Runtime/Social/Profile/UserProfileActionsView.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using Client::Game, Client::FriendSystem, Client::MatchGroupSystem;

CLASS(UserProfileActionsView, eng::Component) {}

// Friendship gives the first actions, the group adds its own. A friend outside the group with no
// invitation pending gets {DeleteFriend, SendGroupInvite}.
static std::vector<ProfileAction> ActionsFor(const std::string& id) {
  using enum ProfileAction;
  const auto me = Game::Get<Client::GarageSystem>()->User();
  if (id.empty() || (me && me->UniqueId == id))
    return {};
  std::vector<ProfileAction> actions;
  const auto relationship = Game::Get<FriendSystem>()->Relationships[id];
  // No record of a relationship counts as None, so a stranger can be invited.
  switch (relationship ? relationship->Type : Api::RelationshipType::None) {
    case Api::RelationshipType::None: actions = {SendFriendInvite}; break;
    case Api::RelationshipType::Friend: actions = {DeleteFriend}; break;
    case Api::RelationshipType::PendingIncoming: actions = {ConfirmFriendInvite, RejectFriendInvite}; break;
    case Api::RelationshipType::PendingOutgoing: actions = {CancelFriendInvite}; break;
  }
  const auto& group = *Game::Get<MatchGroupSystem>();
  // Somebody already in the group needs no invitation, so just the friendship actions remain.
  if (group.GroupMembers[id])
    return actions;
  if (const auto invite = group.GroupInvites[id]; !invite)
    actions.push_back(SendGroupInvite);
  else if (invite->InviteType == Api::UserGroupInviteType::Outgoing)
    actions.push_back(CancelGroupInvite);
  else if (invite->InviteType == Api::UserGroupInviteType::Incoming)
    actions.insert(actions.end(), {ConfirmGroupInvite, RejectGroupInvite});
  return actions;
}
static eng::Task<> RequestOf(ProfileAction action, const std::string& id) {
  auto& friends = *Game::Get<FriendSystem>();
  auto& group = *Game::Get<MatchGroupSystem>();
  switch (action) {
    using enum ProfileAction;
    case SendFriendInvite: return friends.SendInviteAsync(id);
    case ConfirmFriendInvite: return friends.AcceptInviteAsync(id);
    case CancelFriendInvite: return friends.CancelInviteAsync(id);
    case RejectFriendInvite: return friends.DeclineInviteAsync(id);
    case DeleteFriend: return friends.RemoveFromFriendsAsync(id);
    case SendGroupInvite: return group.SendInviteAsync(id);
    case ConfirmGroupInvite: return group.AcceptGroupInviteAsync(id);
    // Withdrawing one's own invitation and turning down a received one are the same call.
    case CancelGroupInvite:
    case RejectGroupInvite: return group.DeleteInviteAsync(id);
  }
  return {};
}

void UserProfileActionsView::created() {
  // Buttons that the template lacks are skipped, but i still counts them, which keeps the index
  // equal to the action.
  for (std::size_t i = 0; i < std::size(_buttons); ++i)
    if (_buttons[i])
      on(_buttons[i]->click, [this, i] { DoAction(static_cast<ProfileAction>(i)); });
}
void UserProfileActionsView::Setup(const std::string& profileUniqueId) {
  const eng::Unwatched unwatched;  // lists call this while they are displayed
  // A repeated call with the same id must change nothing, or it would drop the running request and
  // its sign.
  if (_profileUniqueId() == profileUniqueId)
    return;
  _request = Busy();  // that of another player doesn't lock these buttons
  _sign.reset();
  _profileUniqueId = profileUniqueId;
}
void UserProfileActionsView::display() {
  const auto offered = ActionsFor(_profileUniqueId());
  const auto allowed = _actionWhiteList();
  const auto has = [](const auto& actions, ProfileAction action) {
    return std::ranges::find(actions, action) != actions.end();
  };
  if (!_request())
    _sign.reset();
  for (std::size_t i = 0; i < std::size(_buttons); ++i)
    if (const auto action = static_cast<ProfileAction>(i); _buttons[i]) {
      // With DeleteFriend and SendGroupInvite offered and a white list of SendGroupInvite alone,
      // only the invite button shows.
      _buttons[i]->object().setActive(has(offered, action) && (allowed.empty() || has(allowed, action)));
      _buttons[i]->interactable = !_request();
    }
}
void UserProfileActionsView::DoAction(ProfileAction action) {
  // The button is sure to exist, since created() connects clicks just for those that do.
  _sign.emplace(_buttons[static_cast<std::size_t>(action)].get());
  run(_request.During(RequestOf(action, _profileUniqueId())));
}
}  // namespace Quarnel::Menu
