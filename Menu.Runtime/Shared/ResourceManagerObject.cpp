#include "Menu.Runtime/Shared/ResourceManagerObject.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(ResourceManagerObject, "Quarnel.Menu.Scripts.Runtime.Core.ResourceManagerObject") {}
}  // namespace Quarnel::Menu
