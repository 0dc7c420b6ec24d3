#pragma once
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
}  // namespace Quarnel::Menu
