/*
 * Turns directions into steps, angles and the strips of cells that a volume enters, and moves
 * positions along one axis. A movement ends at the first whole number at the latest and leaves the
 * unused time in the budget, so a longer way takes several calls. The target and the distance to
 * it follow the same rounding rule and must keep doing so.
 */
#include "GameServer.Map.Core/MapUtils.h"
#include <cmath>
#include <cstdlib>

namespace Quarnel::GameServer::MapUtils {
// A value outside the enum counts as None, so the tables aren't read past their end.
static std::size_t index(Direction dir) { return dir <= Direction::Down ? static_cast<std::size_t>(dir) : 0; }
Point GetDirectionVector(Direction dir) {
  constexpr Point steps[] = {{0, 0}, {-1, 0}, {1, 0}, {0, -1}, {0, 1}};
  return steps[index(dir)];
}
eng::Vec3 GetWorldDirectionVector(Direction dir) {
  const Point step = GetDirectionVector(dir);
  return {static_cast<float>(step.x), static_cast<float>(-step.y)};
}
// Counts only the axis of `dir`: a displacement of (3, -4) is 3 for Left and 4 for Up.
int GetDistanceByDir(Point displacement, Direction dir) {
  return IsHorizontal(dir) ? std::abs(displacement.x) : IsVertical(dir) ? std::abs(displacement.y) : 0;
}
float ToAngle(Direction dir) {
  // The degrees turn counterclockwise: a picture that faces left, turned by 90, faces down.
  constexpr float angles[] = {0, 0, 180, 270, 90};
  return angles[index(dir)];
}

// A remainder just above or below a whole number is rounded away: then the next number is a full unit off.
static float fraction(float value) {
  // For -1e-9 the floor is -1 and the float difference rounds to 1, which counts as no remainder.
  const float f = value - std::floor(value);
  return f < 1 ? f : 0;
}
float GetNearestValue(float value, float dir) {
  if (dir == 0)
    return value;
  // Lifts the floor of -1e-9 from -1 to 0, so the next values are 1 and -1. From 2.5 they are 3
  // and 2, from exactly 2 they are 3 and 1.
  const float below = std::floor(value) + (value - std::floor(value) < 1 ? 0.0f : 1.0f);
  return dir > 0 ? below + 1 : fraction(value) != 0 ? below : below - 1;
}
float GetDistanceToNextValue(float value, float dir) {
  if (dir == 0)
    return 0;
  const float f = fraction(value);
  return dir > 0 ? 1 - f : f != 0 ? f : 1;
}
eng::Vec3 GetNearestMovePoint(const eng::Vec3& position, Direction dir) {
  const eng::Vec3 v = GetWorldDirectionVector(dir);
  return {GetNearestValue(position.x, v.x), GetNearestValue(position.y, v.y)};
}
float GetDistanceToNextMovePoint(const eng::Vec3& position, Direction dir) {
  const eng::Vec3 v = GetWorldDirectionVector(dir);
  return v.x != 0 ? GetDistanceToNextValue(position.x, v.x) : GetDistanceToNextValue(position.y, v.y);
}
bool TryMove(const eng::Vec3& current, float& timeBudget, float speed, Direction dir, eng::Vec3& newPosition) {
  // The negated comparisons refuse NaN as well as zero and negative numbers.
  if (dir == Direction::None || !(speed > 0) || !(timeBudget > 0))
    return false;
  const eng::Vec3 v = GetWorldDirectionVector(dir), from = current;
  const float distance = GetDistanceToNextMovePoint(current, dir), reach = timeBudget * speed;
  if (reach <= distance) {
    newPosition = from + v * reach;
    timeBudget = 0;
    return true;
  }
  // Exactly on the whole number: a rounded sum would leave a tiny step for the next time.
  newPosition = {GetNearestValue(from.x, v.x), GetNearestValue(from.y, v.y), from.z};
  // From x = 0.25 to the right with speed 2 and budget 1, `reach` is 2 and `distance` 0.75: x
  // becomes 1 and 0.625 of the time is left.
  timeBudget *= 1 - distance / reach;
  return true;
}

// The strip is one cell thick and lies just outside the edge. With a width of 2 and `from.x` = 5,
// Left gives column 3 and Right column 6.
RectInt GetMoveRect(Point offset, Point size, Point from, Direction dir) {
  switch (dir) {
    case Direction::Left: return {from.x - size.x / 2 - 1, from.y + offset.y, 1, size.y};
    case Direction::Right: return {from.x + size.x / 2, from.y + offset.y, 1, size.y};
    case Direction::Up: return {from.x + offset.x, from.y - size.y / 2 - 1, size.x, 1};
    case Direction::Down: return {from.x + offset.x, from.y + size.y / 2, size.x, 1};
    default: return {};
  }
}
void GetMovePoints(Point offset, Point size, Point from, Direction dir, std::vector<Point>& outPoints) {
  GetAllPointsNonAlloc(GetMoveRect(offset, size, from, dir), outPoints);
}
Point MovePointAt(Point point, Point size, Direction dir) {
  switch (dir) {
    case Direction::Left: return {point.x - size.x / 2 - 1, point.y};
    case Direction::Right: return {point.x + size.x / 2, point.y};
    case Direction::Up: return {point.x, point.y - size.y / 2 - 1};
    case Direction::Down: return {point.x, point.y + size.y / 2};
    default: return point;
  }
}
void GetAllPointsNonAlloc(const RectInt& rect, std::vector<Point>& points) {
  for (int x = rect.x; x < rect.xMax(); ++x)
    for (int y = rect.y; y < rect.yMax(); ++y)
      points.push_back({x, y});
}
}  // namespace Quarnel::GameServer::MapUtils
