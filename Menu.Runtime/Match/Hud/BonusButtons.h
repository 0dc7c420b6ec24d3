#pragma once
#include "Menu.Runtime/Match/Hud/BonusButton.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class BonusButtons : public BattleDataModelViewBase {  // the bonuses that the player uses by hand
  DESCRIBED(BonusButtons)
 public:
  eng::Event<int> onUseSlot;

 protected:
  void created() override;
  void display() override;

 private:
  eng::Part<BonusButton> firstBonus{this, "first"}, secondBonus{this, "second"};
};
}  // namespace Quarnel::Menu
