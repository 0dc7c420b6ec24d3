/*
 * Keeps the player's notifications in their account and tells the client of each change. An
 * arrival is stored first and then sent as a Create event; deleting one or all sends Remove or
 * RemoveAll. The list stays in order of rising Id, on which reading relies.
 */
#include "Api/StandIn/Notifications.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
using Event = UserEventDataNotificationEventType;

void Notifications::WalletNotificationArrives(const WalletNotificationData& data) {
  // The counter lies in the account and outlives the entries, so deleting them doesn't free their
  // Ids for new ones.
  const UserNotificationDto notification{.Id = ++_player.account.LastNotification,
                                         .CreatedAt = DateTime::utc(_player.now),
                                         .Subject = "wallet",
                                         .Content = eng::JsonValue(ToJson(data, JsonMode::Transport))};
  _player.account.Notifications.push_back(notification);
  _player.Tell(UserEventDataNotification{.EventType = Event::Create, .Notification = notification});
}
PageDtoUserNotificationDto Notifications::GetUserNotifications(Optional<std::int64_t> fid, Optional<int> page,
                                                               Optional<int> size) {
  const auto& all = _player.account.Notifications;
  // Finds the first entry after fid by binary search, so fid itself need not exist any more: with
  // 3, 5 and 8 stored, a fid of 4 gives 5 and 8.
  const auto first = std::ranges::upper_bound(all, fid.value_or(0), {}, &UserNotificationDto::Id);
  return PageOf<PageDtoUserNotificationDto>(std::vector(first, all.end()), page, size);
}
void Notifications::DeleteUserNotificationById(std::int64_t id) {
  std::erase_if(_player.account.Notifications, [&](const UserNotificationDto& n) { return n.Id == id; });
  _player.Tell(UserEventDataNotification{.EventType = Event::Remove, .Id = id});
}
void Notifications::DeleteAllUserNotifications() {
  _player.account.Notifications.clear();
  _player.Tell(UserEventDataNotification{.EventType = Event::RemoveAll});
}
}  // namespace Quarnel::Api::StandIn
