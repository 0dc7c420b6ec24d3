/*
 * Turns a press into the general click of the interface, unless `silent`, and the button's own.
 */
#include "Engine/Ui/Button.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Interaction.h"

namespace eng {
CLASS(Button, Selectable) { c.field("click", &Self::click).field("silent", &Self::silent); }

void Button::press() {
  if (!silent)
    the<Interaction>().clicked();
  // Stays last, since a follower may destroy the button.
  click();
}
}  // namespace eng
