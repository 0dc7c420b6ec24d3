/*
 * Turns the events of MatchGroupSystem into toasts. The manager subscribes to three kinds of event
 * when it is created: the group as a whole, its members, and invitations. Notices about a player
 * go through Tell to ShowPlayerNotice, which puts in the name, while a dismissed group has a fixed
 * text. An event that matches no branch shows nothing.
 */
#include "Client/Game.h"
#include "Client/MatchGroupSystem.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"
#include "Menu.Runtime/Social/PlayerNotice.h"

namespace Quarnel::Menu {
class GroupNotificationManager : public eng::Component {  // tells what happens in the group, as toasts
  DESCRIBED(GroupNotificationManager)
 protected:
  void created() override;
};
CLASS(GroupNotificationManager, eng::Component) {}

// Takes any event type that has a User, so member and invitation events can share it.
static void Tell(const char* text, const auto& event) { ShowPlayerNotice(text, event.User); }
static void TellDismissed() { PopupManager::Instance().Show({.Message = "Group dismissed", .Moving = false}); }
void GroupNotificationManager::created() {
  using Member = Api::UserEventDataGroupMemberEventType;
  using Cause = Api::UserEventDataGroupMemberLeaveCauseType;
  using Invite = Api::UserEventDataGroupInviteEventType;
  const auto& group = *Client::Game::Get<Client::MatchGroupSystem>();
  // A removal for another cause than Dismiss stays silent here.
  on(group.onGroupEvent, [](const Api::UserEventDataGroup& event) {
    if (event.EventType == Api::UserEventDataGroupEventType::Remove &&
        event.RemoveCause == Api::UserEventDataGroupRemoveCause::Dismiss)
      TellDismissed();
  });
  // An Update is told only when Owner is true, so a member who loses the lead makes no toast. The
  // GroupDismiss branch tests the nickname itself, because its text names nobody and so bypasses
  // the same test in ShowPlayerNotice.
  on(group.onGroupMemberEvent, [](const Api::UserEventDataGroupMember& event) {
    if (event.EventType == Member::Join)
      Tell("{} joined to group", event);
    else if (event.EventType == Member::Update && event.Owner == true)
      Tell("{} now group owner", event);
    else if (event.EventType == Member::Leave && event.LeaveCause == Cause::KickByOwner)
      Tell("Kick {} from group by owner", event);
    else if (event.EventType == Member::Leave && event.LeaveCause == Cause::LeaveSelf)
      Tell("{} leave group", event);
    else if (event.EventType == Member::Leave && event.LeaveCause == Cause::GroupDismiss && event.User &&
             !event.User->Nickname.value_or("").empty())
      TellDismissed();
  });
  // The {} stands for event.User in all four texts, whichever side sent the invitation.
  on(group.onGroupInviteEvent, [](const Api::UserEventDataGroupInvite& event) {
    if (event.EventType == Invite::OutgoingInviteAccepted)
      Tell("Group invite accepted by {}", event);
    else if (event.EventType == Invite::OutgoingInviteDeclined)
      Tell("Group invite declined by {}", event);
    else if (event.EventType == Invite::IncomingInviteCancelled)
      Tell("Group invite cancelled by {}", event);
    else if (event.EventType == Invite::InviteExpired)
      Tell("Group invite for {} expired", event);
  });
}
}  // namespace Quarnel::Menu
