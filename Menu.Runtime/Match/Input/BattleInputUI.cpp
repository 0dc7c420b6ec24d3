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
  eng::Ref<MobileInputControlManager> _mobileInputControlManager;  // these two: set by the template
  eng::Ref<DesktopInputControlManager> _desktopInputControlManager;
};

CLASS(BattleInputUI, eng::Component) {
  c.field("_mobileInputControlManager", &Self::_mobileInputControlManager);
  c.field("_desktopInputControlManager", &Self::_desktopInputControlManager);
}
void BattleInputUI::becameActive() {
  on([] { return GlobalSettings::Instance().ShowMobileInput(); },
     [this](bool mobile) {
       _mobileInputControlManager->setEnabled(mobile);
       _desktopInputControlManager->setEnabled(!mobile);
     });
}
}  // namespace Quarnel::Menu
