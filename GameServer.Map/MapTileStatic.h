#pragma once
#include "GameServer.Map/RenderMapTile.h"

namespace Quarnel::GameServer {
class MapTileStatic : public RenderMapTile {
  DESCRIBED(MapTileStatic)
 public:
  void Init(std::shared_ptr<const eng::Sprite> shown) { sprite = std::move(shown); }
};
}  // namespace Quarnel::GameServer
