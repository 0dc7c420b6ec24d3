// The player's notifications by their ids, which only grow: a new connection asks for the newer ones alone.
#pragma once
#include <set>
#include "Client/DataSystem.h"

namespace Quarnel::Client {
class UserNotificationSystem final : public DataSystem, Publishes<UserNotificationSystem> {
 public:
  UserNotificationSystem() : DataSystem(WhenCut::DropsReload, {UserEventType::Notification}) {}

  Dictionary<std::int64_t, Shared<UserNotificationDto>> Notifications;

  // Both take effect here at once.
  void DeleteById(std::int64_t id);
  void DeleteAll();

 private:
  Task<> RefreshAsync() override;
  void Clear() override;
  void OnUserEvent(const UserEvent& event) override;
  void Put(const UserNotificationDto& notification);
  static Task<> DeleteAllAsync(std::vector<std::int64_t> ids);

  Optional<std::int64_t> _biggestId;  // that a reload has brought
  std::set<std::int64_t> _deleted;    // by the player; the backend may not have heard of it yet
};
}  // namespace Quarnel::Client
