#pragma once
#include "Api/Records/Social.h"
#include "Api/Records/Wallet.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// What the player is told once and then throws away.
class Notifications {
 public:
  explicit Notifications(Player& player) : player_(player) {}

  void WalletNotificationArrives(const WalletNotificationData& data);

  PageDtoUserNotificationDto GetUserNotifications(Optional<std::int64_t> fid, Optional<int> page, Optional<int> size);
  void DeleteUserNotificationById(std::int64_t id);
  void DeleteAllUserNotifications();

 private:
  Player& player_;
  std::vector<UserNotificationDto> notifications_;  // ids only grow
  std::int64_t last_ = 0;
};
}  // namespace Quarnel::Api::StandIn
