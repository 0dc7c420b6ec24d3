#include "Engine/Scene/Describe.h"
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class DebugTileMapManager : public DebugTool {  // brings destroyed tiles back, in every room
  DESCRIBED(DebugTileMapManager)
 public:
  void RestoreAll();
  void RestoreRandomPoint();
};

CLASS(DebugTileMapManager, eng::Component) {
  c.operation<&Self::RestoreAll>("RestoreAll").operation<&Self::RestoreRandomPoint>("RestoreRandomPoint");
}
void DebugTileMapManager::RestoreAll() {
  for (GameServer::NetworkRoom* room : Rooms())
    room->TileMap()->ResetMap();
}
void DebugTileMapManager::RestoreRandomPoint() {
  for (GameServer::NetworkRoom* room : Rooms())
    room->TileMap()->RestoreRandomTile();
}
}  // namespace Quarnel::Menu
