#pragma once
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class OnScreenInputControl : public InputControlBase {  // a button on the screen
  DESCRIBED(OnScreenInputControl)
 public:
  GameAction action = GameAction::Fire;
  bool invokeAction = false;  // a press also raises the action
  bool IsActive(GameAction asked) override { return (_pressed || _tapped) && asked == action; }

 protected:
  void becameActive() override;
  void lateUpdate() override { _tapped = false; }
  void becameInactive() override { _pressed = _tapped = false; }

 private:
  bool _pressed = false, _tapped = false;  // now; within this frame
};
}  // namespace Quarnel::Menu
