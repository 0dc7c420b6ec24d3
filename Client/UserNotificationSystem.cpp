/*
 * Holds the player's notifications, which reloads and live events both bring in through `Put`.
 * Deletions change the local list first and reach the backend afterwards. `_biggestId` marks how
 * far reloads have read and `_deleted` what must not come back; both last until `Clear`.
 */
#include "Client/UserNotificationSystem.h"
#include "Client/UntilAnswered.h"

namespace Quarnel::Client {
Task<> UserNotificationSystem::RefreshAsync() {
  // Each round asks from the highest id so far, until a page raises it no further. After a page
  // with 5 and 7 the next request passes 7; an empty page ends the loop.
  for (bool isNew = true; isNew;) {
    const auto page = co_await Fresh([this] { return Backend().Game().GetUserNotificationsAsync(_biggestId, 0, 20); });
    isNew = false;
    for (const UserNotificationDto& notification : Present(page->Content)) {
      Put(notification);
      // Live events don't move this id: if 9 came by event while 8 was missed, the next reload
      // would skip 8.
      if (!_biggestId || *_biggestId < notification.Id) {
        _biggestId = notification.Id;
        isNew = true;
      }
    }
  }
}
void UserNotificationSystem::Put(const UserNotificationDto& notification) {
  if (!_deleted.contains(notification.Id))
    Notifications.put(notification.Id, notification);
}
void UserNotificationSystem::Clear() {
  Notifications.clear();
  _deleted.clear();
  _biggestId = {};
}
void UserNotificationSystem::OnUserEvent(const UserEvent& event) {
  const auto* change = Payload<UserEventDataNotification>(event);
  if (!change)
    return;
  using enum UserEventDataNotificationEventType;
  if (change->EventType == Create && change->Notification)
    Put(*change->Notification);
  else if (change->EventType == Remove && change->Id)
    Notifications.remove(*change->Id);
  else if (change->EventType == RemoveAll)
    Notifications.clear();
}
void UserNotificationSystem::DeleteById(std::int64_t id) {
  Changed();
  // A reload already under way may still bring this notification, and `Put` then drops it.
  _deleted.insert(id);
  Notifications.remove(id);
  owned += UntilHeard([id] { return Backend().Game().DeleteUserNotificationByIdAsync(id); });
}
void UserNotificationSystem::DeleteAll() {
  Changed();
  std::vector<std::int64_t> ids;
  for (const auto& [id, notification] : Notifications)
    ids.push_back(id);
  _deleted.insert(ids.begin(), ids.end());
  Notifications.clear();
  owned += DeleteAllAsync(std::move(ids));
}
// Without an answer one by one, since the player hasn't seen those that may have come meanwhile.
Task<> UserNotificationSystem::DeleteAllAsync(std::vector<std::int64_t> ids) {
  // A refusal is thrown on. After other failures the work continues below the handler, since a
  // handler can't contain `co_await`.
  try {
    co_return co_await Backend().Game().DeleteAllUserNotificationsAsync();
  } catch (const std::exception&) {
    if (IsAnswer(std::current_exception()))
      throw;
  }
  for (const std::int64_t id : ids)  // a refused one has gone already
    co_await UntilSettled([id] { return Backend().Game().DeleteUserNotificationByIdAsync(id); });
}
}  // namespace Quarnel::Client
