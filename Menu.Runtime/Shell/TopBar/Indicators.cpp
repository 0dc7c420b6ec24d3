// Small signs that follow the state of the program.
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/StaticDataSystem.h"
#include "Client/UserEventSystem.h"
#include "Client/VersionSystem.h"
#include "Common/Build/VersionUtils.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
class ConnectionStateView : public eng::Component {  // while the player is signed in, but live events don't come
  DESCRIBED(ConnectionStateView)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> _sign{this, "sign"};
};

// In the label beside it: which version this is, and if there is a later one.
class AppVersionView : public eng::Component {
  DESCRIBED(AppVersionView)
 protected:
  void display() override;
};

// The button beside it can be used while the backend offers wallets.
class WalletButtonInteractableViewManager : public eng::Component {
  DESCRIBED(WalletButtonInteractableViewManager)
 protected:
  void display() override;
};

class HangarEmptyBehaviour : public eng::Component {  // the tanks, or, once that is known, that there are none
  DESCRIBED(HangarEmptyBehaviour)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> hangarEmpty{this, "hangar-empty"}, hangarNotEmpty{this, "hangar-not-empty"};
};

using Client::Game;

CLASS(ConnectionStateView, eng::Component) {}
CLASS(AppVersionView, eng::Component) {}
CLASS(WalletButtonInteractableViewManager, eng::Component) {}
CLASS(HangarEmptyBehaviour, eng::Component) {}

void ConnectionStateView::display() {
  _sign->setActive(Game::Get<Client::AuthorizationSystem>()->Authorized() &&
                   !Game::Get<Client::UserEventSystem>()->Connected());
}
void AppVersionView::display() {
  const auto& versions = *Game::Get<Client::VersionSystem>();
  const std::string own = "v" + Common::VersionUtils::GetVersionString();
  get<eng::Label>()->text = versions.Outdated()
                                ? LocalizationManager::Format("{} ({} available)", eng::coloured(own, "yellow"),
                                                              eng::escapeMarkup(versions.LatestVersion().value_or("")))
                                : own;
}
void WalletButtonInteractableViewManager::display() {
  const auto& data = *Game::Get<Client::StaticDataSystem>();
  if (data.Ready())
    get<eng::Button>()->interactable = data.GetStaticData() && data.GetStaticData()->WalletEnabled;
}
void HangarEmptyBehaviour::display() {
  const auto& garage = *Game::Get<Client::GarageSystem>();
  const bool empty = garage.Loaded().kind == Client::LoadState::Here && garage.Tanks.size() == 0;
  hangarEmpty->setActive(empty);
  hangarNotEmpty->setActive(!empty);
}
}  // namespace Quarnel::Menu
