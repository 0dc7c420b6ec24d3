// The side menu tells who plays, and goes when any of its buttons is pressed.
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/TopBar/SideMenuView.h"

namespace Quarnel::Menu {
class SideMenuManager : public eng::Component {
  DESCRIBED(SideMenuManager)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Part<eng::Label> _myNicknameText{this, "nickname"};
};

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
