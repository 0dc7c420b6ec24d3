/*
 * Turns the slot number raised by BonusButtons into a game action and sends it through onAction.
 */
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Hud/BonusButtons.h"
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class BonusButtonsInputBinder : public InputControlBase {  // a press on a slot uses it
  DESCRIBED(BonusButtonsInputBinder)
 public:
  // Using a slot is a single event, so nothing counts as held here.
  bool IsActive(GameAction) override { return false; }

 protected:
  void becameActive() override;

 private:
  eng::Part<BonusButtons> _bonusButtons{this, "."};
};

CLASS(BonusButtonsInputBinder, InputControlBase) {}
void BonusButtonsInputBinder::becameActive() {
  on(_bonusButtons->onUseSlot, [this](int slot) {
    // Slot 0 gives UseSlot1 and slot 1 gives UseSlot2; other numbers are dropped.
    if (slot == 0 || slot == 1)
      SendAction(slot == 0 ? GameAction::UseSlot1 : GameAction::UseSlot2);
  });
}
}  // namespace Quarnel::Menu
