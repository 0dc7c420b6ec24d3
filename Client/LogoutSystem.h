// Signs the player out when the backend says so, by an event or by refusing the tokens: those of a ban, or of a world
// that has begun anew, would leave the player without data for ever.
#pragma once
#include "Client/AbstractSystem.h"
#include "Common/GrowingPause.h"

namespace Quarnel::Client {
class LogoutSystem final : public AbstractSystem, Publishes<LogoutSystem> {
 public:
  Stream<Shared<UserEventDataLogout>> LogoutChannel;  // the reason, or none; the player has been signed out already

 private:
  void OnInit() override;
  void SignOut(Shared<UserEventDataLogout> reason);
  Task<> CheckTokensAsync();
  Common::GrowingPause _pause;  // between checks
  eng::Latest _check;
};
}  // namespace Quarnel::Client
