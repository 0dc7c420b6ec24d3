#pragma once
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class KeyboardInputControl : public InputControlBase {  // the keys that the player has chosen
  DESCRIBED(KeyboardInputControl)
 public:
  bool IsActive(GameAction action) override;
  static bool GetKey(GameAction action);      // held
  static bool GetKeyDown(GameAction action);  // pressed in this frame

 protected:
  void update() override;
};
}  // namespace Quarnel::Menu
