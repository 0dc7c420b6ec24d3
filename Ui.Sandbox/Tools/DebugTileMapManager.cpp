#include "Ui.Sandbox/Tools/DebugTileMapManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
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
