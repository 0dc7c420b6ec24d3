// The view of a bot from its tank: straight lines along the grid, as its bullets fly and as it would drive.
//
// Distances count cells. The lists are appended to.
#pragma once
#include <array>
#include "GameServer.Ai.Core/PoolSupport.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer::TankAIUtils {
// The objects that answer one question, in a list that keeps its memory for the next one.
class FoundObjects {
 public:
  FoundObjects() { _list->clear(); }
  NetworkRoom::Objects& operator*() const { return *_list; }
  auto begin() const { return _list->begin(); }
  auto end() const { return _list->end(); }
  bool empty() const { return _list->empty(); }

 private:
  PoolSupport<NetworkRoom::Objects>::Handle _list = PoolSupport<NetworkRoom::Objects>::Get();
};
FoundObjects AllObjects(const NetworkRoom& room);
FoundObjects ObjectsIn(const NetworkRoom& room, const RectInt& cells);

inline constexpr std::array Clockwise{Direction::Up, Direction::Right, Direction::Down, Direction::Left};
// For choices between equals: a fixed order would favour the team that plays from one side.
std::array<Direction, 4> ClockwiseFromAnywhere();  // or counterclockwise

// ---- directions
Direction GetAbsoluteDirection(Direction current, Direction relative);  // relative: Up ahead, Right to the right
struct WayToPoint {
  Direction primary = Direction::None;    // along the smaller distance: it brings the target into line
  Direction secondary = Direction::None;  // along the greater one
};
WayToPoint GetDirectionToPoint(Point source, Point target);
Direction GetViewDirection(Point source, Point target);  // along the greater distance; None for the same cell
// Which way the tank can go towards the cell. None: it is there. Nothing: both ways are blocked.
std::optional<Direction> GetSimpleMoveDirectionToPoint(const NetworkTank& tank, Point targetPoint);

// ---- lines
// The cells beyond one side of the volume, as far as the map goes.
RectInt GetRectIntRaycast(const NetworkTileMap& tileMap, Direction direction, const RectInt& volume, int maxDistance);
// The first cell that `finishPredicate` accepts: among those that a body of that shape covers, then among those that it
// would enter with each further step.
template <class F>
std::optional<Point> TryGetPointRaycast(Point fromPoint, Direction direction, Point offset, Point size, int maxDistance,
                                        F finishPredicate) {
  RectInt strip = NetworkRoomObject::GetVolumeAtPoint(fromPoint, offset, size);
  for (int i = 0; i <= maxDistance; ++i) {
    for (int x = strip.x; x < strip.xMax(); ++x)
      for (int y = strip.y; y < strip.yMax(); ++y)
        if (finishPredicate(Point{x, y}))
          return Point{x, y};
    fromPoint = MapUtils::GetNextPoint(fromPoint, direction);
    strip = MapUtils::GetMoveRect(offset, size, fromPoint, direction);
  }
  return {};
}
// The end of a bullet that is fired now: at a wall, whoever stands before it, else at the first thing that it can hit.
std::optional<Point> TryGetBulletFinalPoint(const NetworkTank& tank, Direction dir, int maxDistance);
bool HasBulletTargetOnForward(const NetworkTank& tank, int maxDistance);  // would it break or hit something there?
NetworkRoomObject* FindNearEnemyAtDirection(const NetworkTank& tank, Direction dir, int maxDistance);  // before a wall
NetworkRoomObject* FindEnemyByLineOfSight(const NetworkTank& tank, int maxDistance);  // in any direction
// All objects that way, if the tank can drive up to the nearest one; else none.
void GetObjectsForDirectMoveNonAlloc(const NetworkTank& tank, Direction dir, int maxDistance,
                                     NetworkRoom::Objects& outList);
void GetObjectsForDirectMoveNonAlloc(const NetworkTank& tank, int maxDistance, NetworkRoom::Objects& outList);

// ---- steering
eng::Task<> RotateAtAsync(eng::Ref<NetworkTank> tank, Direction newDirection);  // on the spot
eng::Task<> RelativeRotateAtAsync(eng::Ref<NetworkTank> tank, Direction direction);
// Drives towards what may move, until it is there, both ways are blocked, or there is nothing to drive to. The tank
// keeps its last direction.
eng::Task<> SimpleMoveAtPointAsync(eng::Ref<NetworkTank> tank, std::function<std::optional<Point>()> getTarget);
}  // namespace Quarnel::GameServer::TankAIUtils
