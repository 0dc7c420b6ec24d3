// A square map of step costs, some of them walls, for searches.
#pragma once
#include "Engine/Base/Random.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
struct Maze {
  int size;
  std::vector<int> costs;  // by cell; negative: a wall

  Maze(int size, std::uint64_t seed, int wallsOutOf100) : size(size) {
    eng::Random random(seed);
    for (int i = 0; i < size * size; ++i)
      costs.push_back(random.below(100) < wallsOutOf100 ? -2 : 100 * random.between(1, 3));
  }
  int cost(Point, Point to) const { return costs[static_cast<std::size_t>(to.y * size + to.x)]; }
  void neighbors(Point p, std::vector<Point>& into) const {
    for (const Point step : {Point{0, -1}, {1, 0}, {0, 1}, {-1, 0}})
      if (const Point next = p + step; RectInt{0, 0, size, size}.Contains(next))
        into.push_back(next);
  }
};
}  // namespace Quarnel::GameServer
