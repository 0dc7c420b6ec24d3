#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class LivingPlayersView : public BattleDataModelViewBase {  // how many are left; only where everybody fights alone
  DESCRIBED(LivingPlayersView)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> _content{this, "living-players"};
  eng::Part<eng::Label> _living{this, "living"}, _all{this, "all"};
};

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
