#pragma once
#include "Engine/Scene/Sprite.h"
#include "GameServer.Map/RenderMapTile.h"

namespace Quarnel::GameServer {
class MapTileStatic : public RenderMapTile {
  DESCRIBED(MapTileStatic)
 public:
  std::shared_ptr<const eng::Sprite> sprite;
  int SortLayer = 0;
  void Init(std::shared_ptr<const eng::Sprite> shown) { sprite = std::move(shown); }
  void SetSortLayer(int layer) override { SortLayer = layer; }
};
}  // namespace Quarnel::GameServer
