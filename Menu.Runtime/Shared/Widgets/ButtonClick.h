#pragma once
#include "Engine/Ui/Button.h"

namespace Quarnel::Menu {
// Lets a template press the button beside it: <text-field submitted="send:Click"/> <button
// name="send"><ButtonClick/>...
class ButtonClick : public eng::Component {
  DESCRIBED(ButtonClick)
 private:
  void Click() { get<eng::Button>()->press(); }
};
}  // namespace Quarnel::Menu
