/*
 * Makes Click known to templates as an operation they can name.
 */
#include "Menu.Runtime/Shared/Widgets/ButtonClick.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ButtonClick, eng::Component) { c.operation<&Self::Click>("Click"); }
}  // namespace Quarnel::Menu
