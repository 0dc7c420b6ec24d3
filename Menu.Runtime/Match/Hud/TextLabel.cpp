#include "Menu.Runtime/Match/Hud/TextLabel.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TextLabel, eng::Component) { c.beside<eng::Label>(); }
}  // namespace Quarnel::Menu
