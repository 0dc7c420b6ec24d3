#pragma once
#include "Menu.Runtime/Match/Input/DesktopInputControlManager.h"
#include "Menu.Runtime/Match/Input/MobileInputControlManager.h"

namespace Quarnel::Menu {
class BattleInputUI : public eng::Component {  // chooses between the controls on the screen and the keyboard
  DESCRIBED(BattleInputUI)
 protected:
  void becameActive() override;

 private:
  eng::Ref<MobileInputControlManager> _mobileInputControlManager;  // these two: set by the template
  eng::Ref<DesktopInputControlManager> _desktopInputControlManager;
};
}  // namespace Quarnel::Menu
