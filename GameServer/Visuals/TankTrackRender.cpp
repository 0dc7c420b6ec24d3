/*
 * Registers TankTrackRender under its script name and makes `tracks` a field of its description.
 */
#include "GameServer/Visuals/TankTrackRender.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(TankTrackRender, eng::Component, "Quarnel.GameServer.Scripts.Tanks.TankTrackRender") {
  c.field("tracks", &Self::tracks);
}
}  // namespace Quarnel::GameServer
