#include "Api/StandIn/Notifications.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
using Event = UserEventDataNotificationEventType;

void Notifications::WalletNotificationArrives(const WalletNotificationData& data) {
  const auto& notification =
      notifications_.emplace_back(UserNotificationDto{.Id = ++last_,
                                                      .CreatedAt = DateTime::utc(eng::now()),
                                                      .Subject = "wallet",
                                                      .Content = eng::JsonValue(ToJson(data, JsonMode::Transport))});
  player_.Tell(UserEventDataNotification{.EventType = Event::Create, .Notification = notification});
}
PageDtoUserNotificationDto Notifications::GetUserNotifications(Optional<std::int64_t> fid, Optional<int> page,
                                                               Optional<int> size) {
  const auto first = std::ranges::upper_bound(notifications_, fid.value_or(0), {}, &UserNotificationDto::Id);
  return PageOf<PageDtoUserNotificationDto>(std::vector(first, notifications_.end()), page, size);
}
void Notifications::DeleteUserNotificationById(std::int64_t id) {
  std::erase_if(notifications_, [&](const UserNotificationDto& n) { return n.Id == id; });
  player_.Tell(UserEventDataNotification{.EventType = Event::Remove, .Id = id});
}
void Notifications::DeleteAllUserNotifications() {
  notifications_.clear();
  player_.Tell(UserEventDataNotification{.EventType = Event::RemoveAll});
}
}  // namespace Quarnel::Api::StandIn
