#include "Menu.Runtime/Match/Tanks/InGamePlayerNameView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(InGamePlayerNameView, eng::Component) {}
}  // namespace Quarnel::Menu
