#include "Menu.Runtime/Shell/Scenes/LogoutReactions.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/LogoutSystem.h"
#include "Engine/Scene/Describe.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::LogoutSystem;
using Reason = Client::Shared<Api::UserEventDataLogout>;

CLASS(LogoutPopupBehaviour, eng::Component) {}
CLASS(LogoutMenuBehaviour, eng::Component) {}
CLASS(LogoutGameBehaviour, eng::Component) {}

void LogoutPopupBehaviour::becameActive() {
  on(Game::Get<LogoutSystem>()->LogoutChannel, [](const Reason& reason) {
    std::string text = "Logout";
    if (reason)
      text += "\n" + LocalizationManager::Translate(reason->Cause);
    PopupManager::Instance().Show({.Message = text, .Moving = false, .Duration = 3});
  });
}
void LogoutMenuBehaviour::becameActive() {
  on(Game::Get<LogoutSystem>()->LogoutChannel,
     [](const Reason&) { MenuViewChanger::Current().OpenAuthorizationView(); });
}
void LogoutGameBehaviour::becameActive() {
  if (!eng::the<Match::ClientConnectInfo>().WithoutSearch && !Game::Get<Client::AuthorizationSystem>()->Authorized())
    GameManager::Instance().LoadMenuSceneAsync().forget();  // it came while the match was loading
  on(Game::Get<LogoutSystem>()->LogoutChannel,
     [](const Reason&) { GameManager::Instance().LoadMenuSceneAsync().forget(); });
}
}  // namespace Quarnel::Menu
