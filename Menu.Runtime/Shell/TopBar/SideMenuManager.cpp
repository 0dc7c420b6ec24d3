#include "Menu.Runtime/Shell/TopBar/SideMenuManager.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/TopBar/SideMenuView.h"

namespace Quarnel::Menu {
CLASS(SideMenuManager, eng::Component) {}

void SideMenuManager::created() {
  for (eng::Button* button : object().allBelow<eng::Button>())
    on(button->click, [this] { get<SideMenuView>()->Hide(); });
}
void SideMenuManager::display() {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  _myNicknameText->text = user ? user->Nickname.value_or("none") : "none";
}
}  // namespace Quarnel::Menu
