#pragma once
#include "Menu.Runtime/Match/Hud/BonusButtons.h"
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class BonusButtonsInputBinder : public InputControlBase {  // a press on a slot uses it
  DESCRIBED(BonusButtonsInputBinder)
 public:
  bool IsActive(GameAction) override { return false; }

 protected:
  void becameActive() override;

 private:
  eng::Ref<BonusButtons> _bonusButtons;  // set by the template
};
}  // namespace Quarnel::Menu
