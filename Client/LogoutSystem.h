// Signs the player out when the backend says so.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class LogoutSystem final : public AbstractSystem, Publishes<LogoutSystem> {
 public:
  Stream<Shared<UserEventDataLogout>> LogoutChannel;  // the reason, or none; the player has been signed out already

 private:
  void OnInit() override;
};
}  // namespace Quarnel::Client
