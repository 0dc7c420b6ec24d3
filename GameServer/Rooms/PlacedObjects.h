// Pooled objects that a room's managers put onto its grid, and take away again.
#pragma once
#include "GameServer/Network/NetworkTemplatePool.h"
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer {
// Taken and placed, but not spawned: the caller fills it and calls `room.SpawnObject`, which may end it at once.
template <class T>
T& TakeTo(const eng::Template& of, eng::SceneObject& parent, Point point) {
  T& made = eng::the<NetworkTemplatePool>().Get<T>(of);
  made.object().setParent(parent);
  made.SetGridPoint(point);
  made.object().setWorldPosition(NetworkTileMap::ConvertMapPointToWorldPosition(point));
  return made;
}
inline void GiveBack(NetworkRoom& room, const eng::Template& of, NetworkRoomObject& object) {
  room.UnSpawnObject(object);
  object.Clear();
  eng::the<NetworkTemplatePool>().Release(of, object.object());
}
}  // namespace Quarnel::GameServer
