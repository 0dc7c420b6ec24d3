#include "GameServer/Ai/TankMoveByTilemapCache.h"
#include <cmath>
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
static constexpr int kStep = 100, kThinWall = 400, kWall = 800;
static constexpr int kImpossible = -1, kFoe = -2, kUnknown = -3;

void TankMoveByTilemapCache::Start(const NetworkTank& forTank, bool throughWalls) {
  tank = &forTank;
  destroyObstacles = throughWalls;
  _moveCost.clear();
  _order = TankAIUtils::ClockwiseFromAnywhere();
}
void TankMoveByTilemapCache::Obstacle(const RectInt& cells, bool isFoe) {
  for (int x = cells.x; x < cells.xMax(); ++x)
    for (int y = cells.y; y < cells.yMax(); ++y)
      _moveCost.at({x, y}, kUnknown).first = isFoe ? kFoe : kImpossible;
}
int TankMoveByTilemapCache::GFunc(Point from, Point to) {
  const Direction direction = TankAIUtils::GetViewDirection(from, to);
  const RectInt strip = MapUtils::GetMoveRect(tank->VolumeOffset(), tank->Size(), from, direction);
  if (!tank->room()->TileMap()->ContainsRect(strip))
    return kImpossible;
  int cost = kStep, foes = 0, hits = 0, cell = 0;
  for (int x = strip.x; x < strip.xMax(); ++x)
    for (int y = strip.y; y < strip.yMax(); ++y, ++cell) {
      const int ground = GetMoveCostByGround({x, y});
      if (ground == kFoe) {
        ++foes;
        hits += cell == 1 || cell == 2;  // of the four: there the bullet flies
      } else {
        cost = ground < 0 || cost < 0 ? kImpossible : std::max(cost, ground);
      }
    }
  if (foes > 0 && hits < 2)
    return kImpossible;
  const MapTile* wall = nullptr;
  if (cost < 0 && destroyObstacles && tank->TankMoving().IsCanMoveAfterShot(from, strip, direction, wall) && wall)
    return wall->Distraction == MapTile::kFallsWithTheRowBefore ? kThinWall : kWall;
  return cost;
}
int TankMoveByTilemapCache::GetMoveCostByGround(Point point) {
  int& cost = _moveCost.at(point, kUnknown).first;
  if (cost != kUnknown)
    return cost;
  cost = kStep;
  const MapTile* tile = tank->room()->TileMap()->GetTileByPoint(point);
  if (tile && !tank->TankMoving().IsCanMove(*tile))
    cost = kImpossible;
  else if (tile && tile->DownSpeed > 0 && !tank->TankStatus().IsEnableBonusFly())
    cost = std::max(kStep, static_cast<int>(std::nearbyint(1 / tile->DownSpeed * kStep)));
  return cost;
}
void TankMoveByTilemapCache::Neighbors(Point point, std::vector<Point>& into) const {
  for (const Direction direction : _order)
    if (const Point next = MapUtils::GetNextPoint(point, direction); tank->room()->TileMap()->IsInMap(next))
      into.push_back(next);
}
}  // namespace Quarnel::GameServer
