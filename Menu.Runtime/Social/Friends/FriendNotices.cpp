#include "Menu.Runtime/Social/Friends/FriendNotices.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Social/PlayerNotice.h"

namespace Quarnel::Menu {
using Client::Game, Client::FriendSystem;

CLASS(FriendIncomingInvitesCountView, eng::Component) {}
CLASS(FriendNotificationManager, eng::Component) {}

void FriendIncomingInvitesCountView::display() {
  const auto count = std::ranges::count_if(Game::Get<FriendSystem>()->Relationships, [](const auto& entry) {
    return entry.second->Type == Api::RelationshipType::PendingIncoming;
  });
  _haveIncomingRequests->setActive(count > 0);
  _countText->text = std::to_string(count);
}

static const char* NoticeOf(Api::UserEventDataFriendEventType type) {
  switch (type) {
    using enum Api::UserEventDataFriendEventType;
    case IncomingInvite: return "New friendship invite from {}";
    case OutgoingInviteAccepted: return "friendship invite accepted by {}";
    case OutgoingInviteDeclined: return "friendship invite declined by {}";
    case IncomingInviteCancelled: return "friendship invite cancelled by {}";
    case IncomingRemoveFriendship: return "friendship removed by {}";
    default: return nullptr;  // the player knows what he has done himself
  }
}
void FriendNotificationManager::created() {
  on(Game::Get<FriendSystem>()->OnFriendEvent, [](const Api::UserEventDataFriend& event) {
    if (const char* notice = NoticeOf(event.EventType))
      ShowPlayerNotice(notice, event.User);
  });
}
}  // namespace Quarnel::Menu
