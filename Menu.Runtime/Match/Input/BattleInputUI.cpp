#include "Menu.Runtime/Match/Input/BattleInputUI.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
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
