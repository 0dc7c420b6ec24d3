// The price of a tank's steps from cell to cell, for path searches. An ordinary step costs 100.
#pragma once
#include <array>
#include "GameServer.Ai.Core/CellMap.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
class TankMoveByTilemapCache {  // for one search; taken from a pool for its memory
 public:
  void Start(const NetworkTank& tank, bool destroyObstacles);  // walls that a shot clears: passable, but dear
  // An object on the grid: a foe is a way on only where the tank's bullets would hit it, anything else never.
  void Obstacle(const RectInt& cells, bool isFoe);
  int GFunc(Point from, Point to);  // -1: impossible
  void Neighbors(Point point, std::vector<Point>& into) const;

 private:
  int GetMoveCostByGround(Point point);
  const NetworkTank* tank = nullptr;
  bool destroyObstacles = false;
  std::array<Direction, 4> _order{};  // of the neighbours: it decides between equal paths
  CellMap<int> _moveCost;             // of each cell
};
}  // namespace Quarnel::GameServer
