#include "Menu.Runtime/Shell/TopBar/Indicators.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/StaticDataSystem.h"
#include "Client/UserEventSystem.h"
#include "Client/VersionSystem.h"
#include "Common/Build/VersionUtils.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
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
                                ? eng::coloured(own, "yellow") + " (" +
                                      eng::escapeMarkup(versions.LatestVersion().value_or("")) + " available)"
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
