#include "GameServer/Rooms/PointsArray.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(PointsArray, eng::Component, "Quarnel.GameServer.Scripts.Other.PointsArray") { c.field("points", &Self::points); }
}  // namespace Quarnel::GameServer
