#include "GameServer/Ai/TankAIUtils.h"
#include <algorithm>
#include <limits>
#include "Common/MathUtils.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer::TankAIUtils {
using Common::MathUtils::GetManhattanDistance;
using Common::MathUtils::Intersection;

FoundObjects AllObjects(const NetworkRoom& room) {
  FoundObjects objects;
  room.GetAllObjectsNonAlloc(*objects);
  return objects;
}
FoundObjects ObjectsIn(const NetworkRoom& room, const RectInt& cells) {
  FoundObjects objects;
  room.RectIntCastNonAlloc(cells, *objects);
  return objects;
}

// ---- directions
std::array<Direction, 4> ClockwiseFromAnywhere() {
  std::array<Direction, 4> order = Clockwise;
  const int drawn = eng::Context::current().random.below(8);
  std::ranges::rotate(order, order.begin() + drawn / 2);
  if (drawn % 2)
    std::ranges::reverse(order);
  return order;
}
Direction GetAbsoluteDirection(Direction current, Direction relative) {
  if (current == Direction::None)
    return relative;
  if (relative == Direction::None)
    return current;
  const auto turns = [](Direction d) { return std::ranges::find(Clockwise, d) - Clockwise.begin(); };
  return Clockwise[static_cast<std::size_t>((turns(current) + turns(relative)) % 4)];
}
WayToPoint GetDirectionToPoint(Point source, Point target) {
  const Point way = target - source;
  const Direction horizontal = way.x > 0 ? Direction::Right : way.x < 0 ? Direction::Left : Direction::None;
  const Direction vertical = way.y > 0 ? Direction::Down : way.y < 0 ? Direction::Up : Direction::None;
  if (std::abs(way.x) >= std::abs(way.y) || horizontal == Direction::None)
    return {vertical, horizontal};
  return {horizontal, vertical};
}
Direction GetViewDirection(Point source, Point target) {
  const WayToPoint way = GetDirectionToPoint(source, target);
  return way.secondary != Direction::None ? way.secondary : way.primary;
}
std::optional<Direction> GetSimpleMoveDirectionToPoint(const NetworkTank& tank, Point targetPoint) {
  const auto [primary, secondary] = GetDirectionToPoint(tank.GridPoint(), targetPoint);
  if (primary == Direction::None && secondary == Direction::None)
    return Direction::None;
  for (const Direction way : {primary, secondary})
    if (tank.TankMoving().IsCanMove(way))
      return way;
  return {};
}

// ---- lines
RectInt GetRectIntRaycast(const NetworkTileMap& tileMap, Direction direction, const RectInt& volume, int maxDistance) {
  const auto length = [&](int free) { return std::max(0, std::min(free, maxDistance)); };  // 0 outside of the map
  switch (direction) {
    case Direction::Left: {
      const int width = length(volume.x);
      return {volume.x - width, volume.y, width, volume.height};
    }
    case Direction::Right: return {volume.xMax(), volume.y, length(tileMap.Width() - volume.xMax()), volume.height};
    case Direction::Up: {
      const int height = length(volume.y);
      return {volume.x, volume.y - height, volume.width, height};
    }
    case Direction::Down: return {volume.x, volume.yMax(), volume.width, length(tileMap.Height() - volume.yMax())};
    default: return volume;
  }
}

namespace {
struct BulletWay {  // of a bullet that the tank would fire
  const NetworkTank& tank;
  const Direction dir;
  const NetworkTileMap& map = *tank.room()->TileMap();
  const Point from = tank.TankShooting().GetShootPoint();
  const NetworkBullet::Shape shape = NetworkBullet::GetOffsetAndSizeByDirection(dir);

  std::optional<Point> FirstObstacle(int maxDistance) const {
    return TryGetPointRaycast(from, dir, shape.offset, shape.size, maxDistance,
                              [&](Point p) { return !NetworkBullet::IsCanMove(map, p); });
  }
  RectInt Cells(int maxDistance) const {
    return GetRectIntRaycast(map, dir, NetworkBullet::GetVolumeAtPoint(from, dir), maxDistance);
  }
  RectInt PartOf(NetworkRoomObject& object, const RectInt& cells) const {  // what the bullet would hit; empty: nothing
    const RectInt part = Intersection(object.Volume(), cells);
    const bool wide = part.width >= shape.size.x && part.height >= shape.size.y;
    return &object != &tank && wide && NetworkBullet::CanHit(&tank, &object, dir, part) ? part : RectInt();
  }
};
bool isOnMap(const NetworkTank& tank) { return tank.room() && tank.room()->TileMap(); }
}  // namespace

std::optional<Point> TryGetBulletFinalPoint(const NetworkTank& tank, Direction dir, int maxDistance) {
  if (!isOnMap(tank))
    return {};
  const BulletWay way{tank, dir};
  if (const auto wall = way.FirstObstacle(maxDistance); wall && way.map.IsInMap(*wall))
    return wall;
  const RectInt cells = way.Cells(maxDistance);
  for (NetworkRoomObject* object : ObjectsIn(*tank.room(), cells))
    if (const RectInt part = way.PartOf(*object, cells); part.width > 0)
      return Point{part.x, part.y};
  return {};
}
bool HasBulletTargetOnForward(const NetworkTank& tank, int maxDistance) {
  const Direction dir = tank.TankMoving().ViewDirection();
  const auto end = TryGetBulletFinalPoint(tank, dir, maxDistance);
  if (!end)
    return false;
  if (const MapTile* tile = tank.room()->TileMap()->GetTileByPoint(*end);
      tile && NetworkBullet::IsCanDestruct(&tank, *tile))
    return true;
  const Point from = tank.TankShooting().GetShootPoint();  // the bullet stays in its lane, wherever that cell lies
  const RectInt bullet =
      NetworkBullet::GetVolumeAtPoint(MapUtils::IsHorizontal(dir) ? Point{end->x, from.y} : Point{from.x, end->y}, dir);
  return std::ranges::any_of(ObjectsIn(*tank.room(), bullet), [&](NetworkRoomObject* object) {
    return NetworkBullet::CanHit(&tank, object, dir, bullet);
  });
}
NetworkRoomObject* FindNearEnemyAtDirection(const NetworkTank& tank, Direction dir, int maxDistance) {
  if (!isOnMap(tank))
    return nullptr;
  const BulletWay way{tank, dir};
  if (const auto wall = way.FirstObstacle(maxDistance))
    maxDistance = MapUtils::GetDistanceByDir(*wall - way.from, dir);
  const RectInt cells = way.Cells(maxDistance);
  NetworkRoomObject* nearest = nullptr;
  int least = std::numeric_limits<int>::max();
  for (NetworkRoomObject* object : ObjectsIn(*tank.room(), cells))
    if (const int gap = GetManhattanDistance(tank.Volume(), object->Volume());
        gap < least && way.PartOf(*object, cells).width > 0) {
      least = gap;
      nearest = object;
    }
  return nearest;
}
NetworkRoomObject* FindEnemyByLineOfSight(const NetworkTank& tank, int maxDistance) {
  for (const Direction dir : ClockwiseFromAnywhere())
    if (NetworkRoomObject* enemy = FindNearEnemyAtDirection(tank, dir, maxDistance))
      return enemy;
  return nullptr;
}
void GetObjectsForDirectMoveNonAlloc(const NetworkTank& tank, Direction dir, int maxDistance,
                                     NetworkRoom::Objects& outList) {
  if (!isOnMap(tank))
    return;
  const FoundObjects objects =
      ObjectsIn(*tank.room(), GetRectIntRaycast(*tank.room()->TileMap(), dir, tank.Volume(), maxDistance));
  if (objects.empty())
    return;
  int reach = maxDistance;
  for (const NetworkRoomObject* object : objects)
    reach = std::min(reach, GetManhattanDistance(tank.Volume(), object->Volume()));
  Point at = tank.GridPoint();
  for (int i = 0; i < reach; ++i, at = MapUtils::GetNextPoint(at, dir))
    if (!tank.TankMoving().IsCanMove(at, dir) && i + 1 < reach)  // the last step may meet the object itself
      return;
  outList.insert(outList.end(), objects.begin(), objects.end());
}
void GetObjectsForDirectMoveNonAlloc(const NetworkTank& tank, int maxDistance, NetworkRoom::Objects& outList) {
  for (const Direction dir : Clockwise)
    GetObjectsForDirectMoveNonAlloc(tank, dir, maxDistance, outList);
}

// ---- steering
eng::Task<> RotateAtAsync(eng::Ref<NetworkTank> tank, Direction newDirection) {
  for (; tank->TankMoving().ViewDirection() != newDirection; co_await eng::nextFrame())
    tank->TankMoving().SetDirectionMove(newDirection);
  tank->TankMoving().SetDirectionMove(Direction::None);
}
eng::Task<> RelativeRotateAtAsync(eng::Ref<NetworkTank> tank, Direction direction) {
  return RotateAtAsync(tank, GetAbsoluteDirection(tank->TankMoving().ViewDirection(), direction));
}
eng::Task<> SimpleMoveAtPointAsync(eng::Ref<NetworkTank> tank, std::function<std::optional<Point>()> getTarget) {
  for (; tank; co_await eng::nextFrame()) {
    const std::optional<Point> target = getTarget();
    const auto way = target ? GetSimpleMoveDirectionToPoint(*tank, *target) : std::nullopt;
    if (way.value_or(Direction::None) == Direction::None)
      co_return;
    tank->TankMoving().SetDirectionMove(*way);
  }
}
}  // namespace Quarnel::GameServer::TankAIUtils
