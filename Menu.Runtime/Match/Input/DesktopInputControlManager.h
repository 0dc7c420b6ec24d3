#pragma once
#include "Menu.Runtime/Match/Input/CompositeInputControl.h"

namespace Quarnel::Menu {
class DesktopInputControlManager : public CompositeInputControl {  // the keyboard, and what is shown for it
  DESCRIBED(DesktopInputControlManager)
 protected:
  void created() override;
  void becameActive() override { _content->setActive(true); }
  void becameInactive() override;

 private:
  eng::Part<eng::SceneObject> _content{this, "slots"};
};
}  // namespace Quarnel::Menu
