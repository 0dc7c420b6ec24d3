#include "Menu.Runtime/Match/Input/BonusButtonsInputBinder.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(BonusButtonsInputBinder, InputControlBase) { c.field("_bonusButtons", &Self::_bonusButtons); }
void BonusButtonsInputBinder::becameActive() {
  on(_bonusButtons->onUseSlot, [this](int slot) {
    if (slot == 0 || slot == 1)
      SendAction(slot == 0 ? GameAction::UseSlot1 : GameAction::UseSlot2);
  });
}
}  // namespace Quarnel::Menu
