#include "Engine/Ui/Button.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Button, Selectable, "Button") { c.field("click", &Self::click); }

void Button::press() { click(); }
}  // namespace eng
