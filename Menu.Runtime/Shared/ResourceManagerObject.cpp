/*
 * Registers ResourceManagerObject as an asset that has no fields to fill.
 */
#include "Menu.Runtime/Shared/ResourceManagerObject.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(ResourceManagerObject) {}
}  // namespace Quarnel::Menu
