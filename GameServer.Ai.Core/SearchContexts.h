// Goals and distances of searches on the grid. A search takes them as functions:
//
//   const PointAStarContextCache target{cell};
//   ... [&](Point p) { return target.GoalReached(p); }, ...
#pragma once
#include <functional>
#include <unordered_map>
#include "Common/MathUtils.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
struct PointAStarContextCache {
  Point targetPoint;
  bool GoalReached(Point point) const { return point == targetPoint; }
  int FFunc(Point point) const { return Common::MathUtils::ManhattanDistance(targetPoint - point); }
};

// Any of several room objects, by the cell in which each stands. T: a pointer or a reference.
template <class T>
struct AnyPointGoalReachedCache {
  std::vector<T> objects;
  bool GoalReached(Point point) const { return TryGet(point) != nullptr; }
  const T* TryGet(Point point) const {  // the first one there
    const auto it = std::ranges::find(objects, point, [](const T& object) { return object->GridPoint(); });
    return it == objects.end() ? nullptr : &*it;
  }
};

struct RectIntWrapper {
  RectInt rect;
  bool Contains(Point point) const { return rect.Contains(point); }
  int ManhattanDistance(Point point) const {
    return Contains(point) ? 0
                           : Common::MathUtils::ManhattanDistance(Common::MathUtils::GetNearPointOnEdge(rect, point));
  }
};

// Stands between a search and its functions, and notes what was asked.
struct DebugWrapper {
  std::function<int(Point from, Point to)> gFunc;
  std::function<bool(Point)> goalReached;
  std::vector<Point> GoalReachedCheckedPoints = {};
  std::unordered_map<Point, int> GFuncCheckedPoints = {};  // the latest cost of the step into each
  int GFunc(Point from, Point to) { return GFuncCheckedPoints[to] = gFunc(from, to); }
  bool GoalReached(Point point) {
    GoalReachedCheckedPoints.push_back(point);
    return goalReached(point);
  }
  void Clear() {
    GoalReachedCheckedPoints.clear();
    GFuncCheckedPoints.clear();
  }
};
}  // namespace Quarnel::GameServer
