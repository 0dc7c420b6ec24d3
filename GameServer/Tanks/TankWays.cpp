#include "GameServer/Tanks/TankWays.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer::TankWays {
bool IsCanMove(const NetworkTank& tank, Point from, Direction direction) {
  return direction != Direction::None &&
         IsCanMove(tank, MapUtils::GetMoveRect(tank.VolumeOffset(), tank.Size(), from, direction));
}
static Point twiceTheWay(const RectInt& from, const RectInt& to) {  // from centre to centre
  return {2 * (to.x - from.x) + to.width - from.width, 2 * (to.y - from.y) + to.height - from.height};
}
static bool IsCanMoveByObject(const NetworkTank& tank, const RectInt& area) {
  const RectInt own = tank.Volume();
  const auto way = twiceTheWay(own, area);
  return !tank.room()->AnyObject(area, [&](const NetworkRoomObject& object) {
    if (object.TankCanMoveThis())
      return false;
    // A tank that stands inside another, as after a resurrection, may go anywhere but further into it.
    const RectInt other = object.Volume();
    const auto there = twiceTheWay(own, other);
    return !other.Overlaps(own) || way.x * there.x + way.y * there.y > 0;
  });
}
bool IsCanMove(const NetworkTank& tank, const RectInt& area) {
  return IsCanMoveByGround(tank, area) && IsCanMoveByObject(tank, area);
}
bool IsCanMove(const NetworkTank& tank, const MapTile& tile) {
  if (tile.CanMove.value_or(true))
    return true;
  // A tank that flies, or stands in an obstacle after a flight, crosses what bullets cross.
  return (tank.TankStatus().IsEnableBonusFly() || tank.TankMoving().IsObstacle()) && tile.CanBulletMove.value_or(false);
}
bool IsCanMoveByGround(const NetworkTank& tank, const RectInt& area) {
  const NetworkTileMap* map = tank.room()->TileMap();
  if (!map || !map->ContainsRect(area))
    return false;
  for (int x = area.x; x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y)
      if (const MapTile* tile = map->GetTileByPoint({x, y}); tile && !IsCanMove(tank, *tile))
        return false;
  return true;
}
bool IsCanFly(const NetworkRoom& room, const RectInt& area) {
  const NetworkTileMap* map = room.TileMap();
  for (int x = area.x; map && x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y)
      if (const MapTile* tile = map->GetTileByPoint({x, y}); tile && !tile->CanBulletMove.value_or(false))
        return false;
  return true;
}
bool IsCanMoveAfterShot(const NetworkTank& tank, Point from, const RectInt& area, Direction direction,
                        const MapTile*& mapTile) {
  mapTile = nullptr;
  const NetworkTileMap* map = tank.room()->TileMap();
  if (!map || !map->ContainsRect(area))
    return false;
  const RectInt shot = NetworkBullet::GetVolumeAtPoint(MapUtils::MovePointAt(from, tank.Size(), direction), direction);
  bool blocked = false;
  for (int x = area.x; x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y) {
      const MapTile* tile = map->GetTileByPoint({x, y});
      if (!tile || IsCanMove(tank, *tile))
        continue;
      blocked = true;
      if (!shot.Contains({x, y}))
        continue;
      if (!NetworkBullet::IsCanDestruct(&tank, *tile))
        return false;
      mapTile = tile;
    }
  return !blocked || mapTile;
}

Point GetJumpPoint(const NetworkTank& tank, Direction direction, int distance) {
  Point current = tank.GridPoint(), result = current;
  int freeSince = -1;  // steps since the last obstacle that it flew over; -1: none yet
  for (; distance > 0; --distance) {
    const RectInt area = MapUtils::GetMoveRect(tank.VolumeOffset(), tank.Size(), current, direction);
    if (IsCanMove(tank, area))
      freeSince += freeSince >= 0;
    else if (IsCanFly(*tank.room(), area))
      freeSince = 0;
    else
      break;
    current = MapUtils::GetNextPoint(current, direction);
    if (freeSince == -1 || freeSince > 3)  // the whole tank has left the obstacle
      result = current;
  }
  return result;
}
}  // namespace Quarnel::GameServer::TankWays
