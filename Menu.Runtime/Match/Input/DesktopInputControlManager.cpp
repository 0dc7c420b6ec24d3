#include "Menu.Runtime/Match/Input/DesktopInputControlManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(DesktopInputControlManager, CompositeInputControl,
      "Quarnel.Menu.Scripts.Runtime.Match.InputScripts.DesktopInputControlManager") {
  c.field("_content", &Self::_content);
}
void DesktopInputControlManager::created() {
  CompositeInputControl::created();
  _content->setActive(false);
}
void DesktopInputControlManager::becameInactive() {
  if (_content)
    _content->setActive(false);
}
}  // namespace Quarnel::Menu
