#include "Menu.Runtime/Economy/Hangar/NotAvailableForFreeTankBehaviour.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Button.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
CLASS(NotAvailableForFreeTankBehaviour, eng::Component) {}

void NotAvailableForFreeTankBehaviour::created() {
  on(get<eng::Button>()->click,
     [] { ShowHelpDialog(LocalizationManager::Translate("not_available_for_free_tank"), ""); });
}
}  // namespace Quarnel::Menu
