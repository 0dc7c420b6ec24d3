#include "Menu.Runtime/Match/Input/MobileInputControlManager.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(MobileInputControlManager, CompositeInputControl,
      "Quarnel.Menu.Scripts.Runtime.Match.InputScripts.MobileInputControlManager") {
  c.field("_leftHandObjects", &Self::_leftHandObjects).field("_rightHandObjects", &Self::_rightHandObjects);
}
void MobileInputControlManager::created() {
  CompositeInputControl::created();
  becameInactive();
}
void MobileInputControlManager::becameActive() {
  on(GlobalSettings::Instance().MobileInputRightHand, [this](bool right) {
    SetVisible(_leftHandObjects, !right);
    SetVisible(_rightHandObjects, right);
  });
}
void MobileInputControlManager::becameInactive() {
  SetVisible(_leftHandObjects, false);
  SetVisible(_rightHandObjects, false);
}
void MobileInputControlManager::SetVisible(const Objects& objects, bool yes) {
  for (const auto& object : objects)
    if (object)
      object->setActive(yes);
}
}  // namespace Quarnel::Menu
