// A room's grid as a path finder of the developer's tools sees it: one node a cell, which searches write to.
#pragma once
#include <vector>
#include "GameServer/Rooms/NetworkTileMap.h"

namespace Quarnel::GameServer {
struct TilePoint {
  int X = 0, Y = 0;
  int Weight = 1;         // what it costs to enter it
  bool IsCanMove = true;  // the ground takes tanks
  // ---- of the last search
  int Cost = 0;  // of the best way from the start
  TilePoint* PrevPoint = nullptr;
  GameServer::Direction Direction = Direction::None;  // of the step that enters it
  Point Cell() const { return {X, Y}; }
};

class TileGridData {
 public:
  explicit TileGridData(const NetworkTileMap& map);
  int Width() const { return _width; }
  int Height() const { return _height; }
  TilePoint* GetTile(Point cell);                  // none outside
  std::vector<TilePoint> Tiles;                    // column by column
  bool IsCanDestruct(const RectInt& cells) const;  // a shot would open each of them
  bool IsOf(const NetworkTileMap& map) const { return _map == &map; }
  void RemoveDestroyed(const NetworkTileMap& map);  // what has fallen since then; nothing comes back

 private:
  eng::Ref<NetworkTileMap> _map;
  int _width, _height;
};
}  // namespace Quarnel::GameServer
