#include "GameServer/Rooms/PointsArray.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(PointsArray, eng::Component) { c.field("points", &Self::points); }
}  // namespace Quarnel::GameServer
