#pragma once
#include "Engine/Ui/Button.h"
#include "Engine/Ui/TextField.h"

namespace Quarnel::Menu {
// Beside a text field: a button that empties it, there only while it has a text, and one that works like the enter key.
class InputFieldExt : public eng::Component {
  DESCRIBED(InputFieldExt)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Part<eng::Button> _clearButton{this, "clear", eng::Optional}, _submitButton{this, "submit", eng::Optional};
};
}  // namespace Quarnel::Menu
