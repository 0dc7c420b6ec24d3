#include "Menu.Runtime/Match/Hud/ClippedZone.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ClippedZone, eng::Widget) {}
}  // namespace Quarnel::Menu
