#include "Ui.Sandbox/Autopilot/PathFinder.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer {
// ---- the grid
TileGridData::TileGridData(const NetworkTileMap& map) : _width(map.Width()), _height(map.Height()) {
  _map.set(&map);
  for (int x = 0; x < _width; ++x)
    for (int y = 0; y < _height; ++y)
      Tiles.push_back({.X = x, .Y = y, .MapTile = map.GetTileByPoint({x, y})});
  ResetGrid();
}
void TileGridData::ResetGrid() {
  for (TilePoint& tile : Tiles)
    tile.Weight = TileWeight_Default;
}
TilePoint* TileGridData::GetTile(Point cell) {
  const bool inside = cell.x >= 0 && cell.x < _width && cell.y >= 0 && cell.y < _height;
  return inside ? &Tiles[static_cast<std::size_t>(cell.x * _height + cell.y)] : nullptr;
}
std::vector<TilePoint*> TileGridData::GetNeighbors(const TilePoint& tile) {
  std::vector<TilePoint*> all;
  for (const Direction way : {Direction::Down, Direction::Left, Direction::Up, Direction::Right})
    if (TilePoint* next = GetTile(MapUtils::GetNextPoint(tile.Cell(), way)))
      all.push_back(next);
  return all;
}
bool TileGridData::IsCanDestruct(const RectInt& cells) {
  for (int x = cells.x; x < cells.xMax(); ++x)
    for (int y = cells.y; y < cells.yMax(); ++y)
      if (const TilePoint* tile = GetTile({x, y});
          !tile || !tile->MapTile || tile->MapTile->Destructible != DestructibleType::Destructible)
        return false;
  return true;
}
void TileGridData::RemoveDestroyed(const NetworkTileMap& map) {
  for (const std::int32_t index : map.RemovedLayerIndexes())
    if (TilePoint* tile = GetTile(map.Layer()->IndexToPoint(index)))
      tile->MapTile = nullptr;
}
void PathFinder::UpdateTileGrid(const NetworkRoom& room, std::unique_ptr<TileGridData>& tileGridData) {
  const NetworkTileMap& map = *room.TileMap();
  if (!tileGridData || !tileGridData->IsOf(map))
    tileGridData = std::make_unique<TileGridData>(map);
  tileGridData->RemoveDestroyed(map);
}

// ---- the search
bool PathFinder::FindPath(Path& finalPath) {
  for (;;)
    if (const auto found = StepFindPath(finalPath))
      return *found;
}
PathFinder::PathFinder(TileGridData& grid, TilePoint& start, TilePoint& end) : _grid(grid), _start(start), _end(end) {
  for (TilePoint& tile : grid.Tiles)
    tile.Cost = std::numeric_limits<int>::max();
  start.Cost = 0;
  start.PrevPoint = nullptr;
  start.Direction = Direction::None;
}
std::optional<bool> PathFinder::StepFindPath(Path& finalPath) {
  if (_visited.insert(&_start).second)
    Add(_start);
  do {
    TilePoint* tile = _countLastIterations > MaximumSearchIteration ? nullptr : TakeNext();
    if (!tile)
      return false;
    ++_countLastIterations;
    if (tile == &_end) {
      finalPath.clear();
      for (; tile; tile = tile->PrevPoint)
        finalPath.push_back(tile);
      std::ranges::reverse(finalPath);
      return true;
    }
    Expand(*tile);
  } while (_countLastIterations % 10 != 0);
  return {};
}
void PathFinder::Expand(TilePoint& from) {
  for (const Direction direction : {Direction::Left, Direction::Right, Direction::Up, Direction::Down}) {
    TilePoint* next = _grid.GetTile(MapUtils::GetNextPoint(from.Cell(), direction));
    if (!next || !IsCanMoveByGround(MapUtils::GetMoveRect(NetworkRoomObject::kUsualOffset,
                                                          NetworkRoomObject::kUsualSize, from.Cell(), direction)))
      continue;
    if (const int cost = from.Cost + next->Weight; cost < next->Cost) {
      next->PrevPoint = &from;
      next->Cost = cost;
      next->Direction = direction;
    }
    if (_visited.insert(next).second)
      Add(*next);
  }
}
bool PathFinder::IsCanMoveByGround(const RectInt& cells) const {
  for (int x = cells.x; x < cells.xMax(); ++x)
    for (int y = cells.y; y < cells.yMax(); ++y)
      if (const TilePoint* tile = _grid.GetTile({x, y}); !tile || !tile->IsCanMove())
        return false;
  return true;
}

bool PathFinderAStarImpl::Nearer::operator()(const TilePoint* a, const TilePoint* b) const {
  const auto length = [this](const TilePoint* p) {
    return static_cast<float>(p->Cost) +
           std::hypot(static_cast<float>(p->X - end->X), static_cast<float>(p->Y - end->Y));
  };
  return length(a) < length(b);
}
TilePoint* PathFinderBfsImpl::TakeNext() {
  if (_frontier.empty())
    return nullptr;
  TilePoint* next = _frontier.front();
  _frontier.pop();
  return next;
}
}  // namespace Quarnel::GameServer
