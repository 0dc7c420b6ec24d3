/*
 * Switches between the controls on the screen and those of the keyboard by the setting
 * ShowMobileInput, by enabling one manager and disabling the other.
 */
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Input/DesktopInputControlManager.h"
#include "Menu.Runtime/Match/Input/MobileInputControlManager.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
class BattleInputUI : public eng::Component {  // chooses between the controls on the screen and the keyboard
  DESCRIBED(BattleInputUI)
 protected:
  void becameActive() override;

 private:
  eng::Part<MobileInputControlManager> _mobileInputControlManager{this, "mobile"};
  eng::Part<DesktopInputControlManager> _desktopInputControlManager{this, "desktop"};
};

CLASS(BattleInputUI, eng::Component) {}
void BattleInputUI::becameActive() {
  on([] { return GlobalSettings::Instance().ShowMobileInput(); },
     [this](bool mobile) {
       // Both are set from the same value, so one goes off whenever the other comes on.
       // CompositeInputControl::IsActive passes over children that are not enabled.
       _mobileInputControlManager->setEnabled(mobile);
       _desktopInputControlManager->setEnabled(!mobile);
     });
}
}  // namespace Quarnel::Menu
