#include "Menu.Runtime/Match/Tanks/InGamePlayerNameView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(InGamePlayerNameView, eng::Component) {
  c.field("_name", &Self::_name).field("_teamColorGraphic", &Self::_teamColorGraphic);
  c.field("_teamLine", &Self::_teamLine);
}
}  // namespace Quarnel::Menu
