/*
 * Registers ResetRotation as a component under its script name, without fields.
 */
#include "GameServer/Visuals/ResetRotation.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(ResetRotation, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.ResetRotation") {}
}  // namespace Quarnel::GameServer
