// The view of one cell of a map. Its layer paints the still pictures of all cells into one; over that, cells that move
// have sprites of their own.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Sprite.h"
#include "GameServer.Map.Core/MapTile.h"

namespace Quarnel::GameServer {
class RenderMapTile : public eng::Component {
  DESCRIBED(RenderMapTile)
 public:
  GameServer::MapTile MapTile;
  std::shared_ptr<const eng::Sprite> sprite;  // the still picture
  int SortLayer = 0;
  virtual void CustomUpdate(float) {}  // after so many seconds
  virtual void SetSortLayer(int layer) { SortLayer = layer; }
  std::function<void()> onRelease;  // gives it back to its pool
  void Release() { std::exchange(onRelease, {})(); }
};
}  // namespace Quarnel::GameServer
