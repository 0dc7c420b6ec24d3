/*
 * Deactivates its object while the screen is tall, checked at creation and after each resize.
 */
#include "Engine/Ui/WideOnly.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(WideOnly, Component) {}
void WideOnly::created() {
  show();
  whileAlive().on(the<Screen>().resized, [this] { show(); });
}
void WideOnly::show() { object().setActive(!the<Screen>().isTall()); }
}  // namespace eng
