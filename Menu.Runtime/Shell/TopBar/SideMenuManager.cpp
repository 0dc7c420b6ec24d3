#include "Menu.Runtime/Shell/TopBar/SideMenuManager.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/TopBar/SideMenuView.h"

namespace Quarnel::Menu {
CLASS(SideMenuManager, eng::Component, "Quarnel.Menu.Scripts.Runtime.SideMenu.SideMenuManager") {
  c.operation<&Self::LogOut>("LogOut");
}

void SideMenuManager::display() {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  _myNicknameText->text = user ? user->Nickname.value_or("none") : "none";
}
void SideMenuManager::LogOut() {
  get<SideMenuView>()->Hide();
  MenuViewChanger::Current().OpenLogoutConfirmation();
}
}  // namespace Quarnel::Menu
