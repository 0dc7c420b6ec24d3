/*
 * Shows its content while active and hides it otherwise; the actions themselves pass through the
 * base class.
 */
#include "Menu.Runtime/Match/Input/DesktopInputControlManager.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(DesktopInputControlManager, CompositeInputControl) {}
void DesktopInputControlManager::created() {
  // The base connects the controls from the template.
  CompositeInputControl::created();
  Common::Hide(_content);
}
void DesktopInputControlManager::becameInactive() { Common::Hide(_content); }
}  // namespace Quarnel::Menu
