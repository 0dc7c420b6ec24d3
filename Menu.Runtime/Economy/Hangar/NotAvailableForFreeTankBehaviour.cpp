#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Button.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
class NotAvailableForFreeTankBehaviour : public eng::Component {  // on a button beside what free tanks can't have
  DESCRIBED(NotAvailableForFreeTankBehaviour)
 protected:
  void created() override;
};

CLASS(NotAvailableForFreeTankBehaviour, eng::Component) {}

void NotAvailableForFreeTankBehaviour::created() {
  on(get<eng::Button>()->click, [] {
    ShowHelpDialog(LocalizationManager::Translate("not_available_for_free_tank"),
                   LocalizationManager::Translate("not_available_for_free_tank_help"));
  });
}
}  // namespace Quarnel::Menu
