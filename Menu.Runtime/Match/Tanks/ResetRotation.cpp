#include "Menu.Runtime/Match/Tanks/ResetRotation.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ResetRotation, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.ResetRotation") {}
}  // namespace Quarnel::Menu
