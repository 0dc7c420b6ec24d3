#include "Engine/Ui/Button.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Button, Selectable, "Button") { c.field("click", &Self::click); }

void Button::press() { click(); }
bool Button::pointer(const PointerEvent& event) {
  const bool meant = Selectable::pointer(event);
  if (event.kind != PointerEvent::Click || event.button != 0)
    return meant;
  if (isUsable())
    press();
  return true;
}
}  // namespace eng
