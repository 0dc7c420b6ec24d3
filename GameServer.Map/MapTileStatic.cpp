#include "GameServer.Map/MapTileStatic.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(MapTileStatic, RenderMapTile) {}
}  // namespace Quarnel::GameServer
