#pragma once
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Selectable.h"

namespace eng {
// Calls the followers of `click` in their order, also when one of them destroys the button.
class Button : public Selectable {
  DESCRIBED(Button)
 public:
  Event<> click;                               // call it to press the button from code
  bool silent = false;                         // else Interaction::clicked comes first
  Part<Label> label{this, "label", Optional};  // of the theme's buttons
  Part<Image> icon{this, "icon", Optional};

  void press() override;
};
}  // namespace eng
