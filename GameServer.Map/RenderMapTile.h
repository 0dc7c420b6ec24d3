// What shows one cell of a map. Most cells never move: MapTileStatic only says what is there, and its layer paints all
// of them into one picture. Those that move are sprites of their own.
#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Map.Core/MapTile.h"

namespace Quarnel::GameServer {
class RenderMapTile : public eng::Component {
  DESCRIBED(RenderMapTile)
 public:
  GameServer::MapTile MapTile;
  virtual void SetSortLayer(int) {}
  std::function<void()> onRelease;  // gives it back to its pool
  void Release() { std::exchange(onRelease, {})(); }
};
}  // namespace Quarnel::GameServer
