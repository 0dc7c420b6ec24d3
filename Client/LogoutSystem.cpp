#include "Client/LogoutSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UserEventSystem.h"

namespace Quarnel::Client {
void LogoutSystem::OnInit() {
  on(Game::Get<UserEventSystem>()->Events, [this](const UserEvent& event) {
    if (event.Event != UserEventType::Logout)
      return;
    const auto* payload = Payload<UserEventDataLogout>(event);
    Game::Get<AuthorizationSystem>()->Logout();
    LogoutChannel(payload ? Shared(*payload) : nullptr);
  });
}
}  // namespace Quarnel::Client
