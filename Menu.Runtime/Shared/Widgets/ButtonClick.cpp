#include "Menu.Runtime/Shared/Widgets/ButtonClick.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ButtonClick, eng::Component, "Quarnel.Menu.MainMenu.ButtonClick") { c.operation<&Self::Click>("Click"); }
}  // namespace Quarnel::Menu
