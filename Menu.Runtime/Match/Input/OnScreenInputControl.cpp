/*
 * A button that counts as held from down to up. _tapped lasts until lateUpdate, so a press and
 * release between two frames is still seen by whoever asks in update().
 */
#include "Menu.Runtime/Match/Input/OnScreenInputControl.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/HitArea.h"

namespace Quarnel::Menu {
CLASS(OnScreenInputControl, InputControlBase) {
  c.field("action", &Self::action).field("invokeAction", &Self::invokeAction);
}
void OnScreenInputControl::becameActive() {
  auto& area = eng::HitArea::of(object());
  on(area.down, [this](const eng::PointerEvent&) {
    _pressed = _tapped = true;
    if (invokeAction)
      SendAction(action);
  });
  on(area.up, [this](const eng::PointerEvent&) { _pressed = false; });
}
}  // namespace Quarnel::Menu
