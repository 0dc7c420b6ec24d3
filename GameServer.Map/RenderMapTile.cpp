#include "GameServer.Map/RenderMapTile.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(RenderMapTile, eng::Component) {}
}  // namespace Quarnel::GameServer
