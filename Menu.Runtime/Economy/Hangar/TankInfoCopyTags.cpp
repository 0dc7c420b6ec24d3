#include "Menu.Runtime/Economy/Hangar/TankInfoCopyTags.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TankInfoCopyTags, CopyToClipboardBase) {}
}  // namespace Quarnel::Menu
