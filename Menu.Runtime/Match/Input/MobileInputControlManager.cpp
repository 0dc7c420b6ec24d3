/*
 * Shows the objects for the hand chosen in the settings and hides both sets while inactive.
 * Passing on the actions is left to CompositeInputControl.
 */
#include "Menu.Runtime/Match/Input/MobileInputControlManager.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(MobileInputControlManager, CompositeInputControl) {
  c.field("_leftHandObjects", &Self::_leftHandObjects).field("_rightHandObjects", &Self::_rightHandObjects);
}
void MobileInputControlManager::created() {
  CompositeInputControl::created();
  // Neither set may be seen before the component becomes active.
  becameInactive();
}
void MobileInputControlManager::becameActive() {
  on(GlobalSettings::Instance().MobileInputRightHand, [this](bool right) {
    // The two calls get opposite values, so a change of hand hides one set as it shows the other.
    Common::ShowAll(_leftHandObjects, !right);
    Common::ShowAll(_rightHandObjects, right);
  });
}
void MobileInputControlManager::becameInactive() {
  Common::HideAll(_leftHandObjects);
  Common::HideAll(_rightHandObjects);
}
}  // namespace Quarnel::Menu
