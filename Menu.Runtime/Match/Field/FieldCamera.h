#pragma once
#include "Engine/Draw/Camera.h"
#include "GameServer/Rooms/TileMapManager.h"

namespace Quarnel::Menu {
class FieldCamera : public eng::Component {  // makes its camera see the whole map, as large as fits
  DESCRIBED(FieldCamera)
 protected:
  void created() override;

 private:
  void Show(const GameServer::NetworkTileMap& map);
};
}  // namespace Quarnel::Menu
