#include "Menu.Runtime/Match/Tanks/ResetRotation.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ResetRotation, eng::Component) {}
}  // namespace Quarnel::Menu
