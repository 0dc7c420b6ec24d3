#pragma once
#include "GameServer.Map.Core/MapTile.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
struct ServerMapTile {  // one that lies on a map
  Point PositionInMap;
  std::int32_t Id = 0;  // as layers hold it
  MapTile TileSetTileData;
  void SetInfo(std::int32_t tileId, Point point, MapTile tileData) { *this = {point, tileId, std::move(tileData)}; }
};
}  // namespace Quarnel::GameServer
