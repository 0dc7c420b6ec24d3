// The reactions to a sign-out by the backend, as when the account is used elsewhere. Each stands in the scene where it
// belongs; a match is left by MatchCancelledBehaviour.
#include "Client/Game.h"
#include "Client/LogoutSystem.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
class LogoutPopupBehaviour : public eng::Component {  // tells why
  DESCRIBED(LogoutPopupBehaviour)
 protected:
  void becameActive() override;
};
class LogoutMenuBehaviour : public eng::Component {  // leads the menu to the sign-in screen
  DESCRIBED(LogoutMenuBehaviour)
 protected:
  void becameActive() override;
};

using Client::Game, Client::LogoutSystem;
using Reason = Client::Shared<Api::UserEventDataLogout>;

CLASS(LogoutPopupBehaviour, eng::Component) {}
CLASS(LogoutMenuBehaviour, eng::Component) {}

void LogoutPopupBehaviour::becameActive() {
  on(Game::Get<LogoutSystem>()->LogoutChannel, [](const Reason& reason) {
    std::string text = LocalizationManager::Translate("Logout");
    if (reason)
      text += "\n" + LocalizationManager::Translate(reason->Cause);
    PopupManager::Instance().Show({.Message = text, .Moving = false, .Duration = 3});
  });
}
void LogoutMenuBehaviour::becameActive() {
  on(Game::Get<LogoutSystem>()->LogoutChannel,
     [](const Reason&) { MenuViewChanger::Current().OpenAuthorizationView(); });
}
}  // namespace Quarnel::Menu
