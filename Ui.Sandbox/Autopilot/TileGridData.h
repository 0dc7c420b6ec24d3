// A room's grid as a path finder of the developer's tools sees it: one node a cell, which searches write to.
#pragma once
#include <vector>
#include "GameServer/Rooms/NetworkTileMap.h"

namespace Quarnel::GameServer {
struct TilePoint {
  int X = 0, Y = 0;
  const GameServer::MapTile* MapTile = nullptr;  // the map's; none on open ground and where it was destroyed
  int Weight = 1;                                // what it costs to enter it
  // ---- of the last search
  int Cost = 0;  // of the best way from the start
  TilePoint* PrevPoint = nullptr;
  GameServer::Direction Direction = Direction::None;  // of the step that enters it
  Point Cell() const { return {X, Y}; }
  eng::Vec2 ToVector2() const { return {static_cast<float>(X), static_cast<float>(Y)}; }
  bool IsCanMove() const { return !MapTile || MapTile->CanMove.value_or(true); }
};

class TileGridData {
 public:
  static constexpr int TileWeight_Default = 1;
  explicit TileGridData(const NetworkTileMap& map);
  int Width() const { return _width; }
  int Height() const { return _height; }
  void ResetGrid();                                             // all nodes weigh the same again
  TilePoint* GetTile(Point cell);                               // none outside
  std::vector<TilePoint*> GetNeighbors(const TilePoint& tile);  // below, left, above, right, as far as there are any
  std::vector<TilePoint> Tiles;                                 // column by column
  bool IsCanDestruct(const RectInt& cells);                     // a shot would open each of them
  bool IsOf(const NetworkTileMap& map) const { return _map == &map; }
  void RemoveDestroyed(const NetworkTileMap& map);  // what has fallen since then; nothing comes back

 private:
  eng::Ref<NetworkTileMap> _map;
  int _width, _height;
};
}  // namespace Quarnel::GameServer
