#include "Menu.Runtime/Match/Hud/LivingPlayersView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(LivingPlayersView, eng::Component) {}
void LivingPlayersView::display() {
  const auto room = battleDataModel().Room();
  _content->setActive(!room || room->teams.size() == 0);
  int living = 0;
  for (const auto& [id, tank] : battleDataModel().Players)
    living += tank && (!tank->TankStatus().onIsDead() || tank->TankStatus().ResurrectionProperty());
  _living->text = std::to_string(living);
  _all->text = "/" + std::to_string(battleDataModel().Players.size());
}
}  // namespace Quarnel::Menu
