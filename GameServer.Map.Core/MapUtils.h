// The geometry of the grid. Cells have y downwards, the world has y upwards; one cell is one unit.
#pragma once
#include <vector>
#include "Engine/Base/Geometry.h"
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer::MapUtils {
Point GetDirectionVector(Direction dir);           // one step on the grid
eng::Vec3 GetWorldDirectionVector(Direction dir);  // the same in the world
inline Point GetNextPoint(Point current, Direction dir) { return current + GetDirectionVector(dir); }
int GetDistanceByDir(Point displacement, Direction dir);
constexpr bool IsHorizontal(Direction dir) { return dir == Direction::Left || dir == Direction::Right; }
constexpr bool IsVertical(Direction dir) { return dir == Direction::Up || dir == Direction::Down; }
constexpr bool SameDir(Direction a, Direction b) {  // on one axis
  return (IsHorizontal(a) && IsHorizontal(b)) || (IsVertical(a) && IsVertical(b));
}
constexpr Direction Opposite(Direction dir) {
  switch (dir) {
    case Direction::Left: return Direction::Right;
    case Direction::Right: return Direction::Left;
    case Direction::Up: return Direction::Down;
    case Direction::Down: return Direction::Up;
    default: return Direction::None;
  }
}
float ToAngle(Direction dir);  // degrees, for a picture that faces left at rest

// ---- continuous movement, from one whole number to the next
float GetNearestValue(float value, float dir);  // the next whole number that way; `value` itself for 0
float GetDistanceToNextValue(float value, float dir);
eng::Vec3 GetNearestMovePoint(const eng::Vec3& position, Direction dir);
float GetDistanceToNextMovePoint(const eng::Vec3& position, Direction dir);
// Moves by at most to the next whole number, and takes the time for it out of the budget. False: no movement,
// and `newPosition` stays as it was.
bool TryMove(const eng::Vec3& current, float& timeBudget, float speed, Direction dir, eng::Vec3& newPosition);

// ---- the cells that a volume enters when it steps one cell
RectInt GetMoveRect(Point offset, Point size, Point from, Direction dir);
void GetMovePoints(Point offset, Point size, Point from, Direction dir, std::vector<Point>& outPoints);  // appends
Point MovePointAt(Point point, Point size, Direction dir);  // just beyond its edge, in line with its point
void GetAllPointsNonAlloc(const RectInt& rect, std::vector<Point>& points);  // appends, column by column
}  // namespace Quarnel::GameServer::MapUtils
