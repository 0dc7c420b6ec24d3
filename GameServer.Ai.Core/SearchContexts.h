// Goals and distances of searches on the grid. A search takes them as functions:
//
//   const PointAStarContextCache target{cell};
//   ... [&](Point p) { return target.GoalReached(p); }, ...
#pragma once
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
}  // namespace Quarnel::GameServer
