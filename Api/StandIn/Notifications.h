/*
 * Takes in, lists and deletes the notifications of one player, whose account it works on by
 * reference, so the Player must outlive it.
 */
#pragma once
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
class Notifications {
 public:
  explicit Notifications(Player& player) : _player(player) {}

  void WalletNotificationArrives(const WalletNotificationData& data);

  PageDtoUserNotificationDto GetUserNotifications(Optional<std::int64_t> fid, Optional<int> page, Optional<int> size);
  void DeleteUserNotificationById(std::int64_t id);
  void DeleteAllUserNotifications();

 private:
  Player& _player;
};
}  // namespace Quarnel::Api::StandIn
