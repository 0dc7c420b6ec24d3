/*
 * Times the blocking A* search from corner to corner of a 64 by 64 maze, once without walls and
 * once with a wall chance of 25 in 100. The maze and the target are made before the timed loop.
 */
#include <benchmark/benchmark.h>
#include "GameServer.Ai.Core/AStartAlg.h"
#include "GameServer.Ai.Core/SearchContexts.h"
#include "Tests/GameServer.Ai.Core/Maze.h"

using namespace Quarnel::GameServer;

// From corner to corner of a map of the usual size.
static void aPathAcrossTheMap(benchmark::State& state) {
  eng::Context context;
  eng::Context::Scope scope(context);
  const Maze maze(64, 3, static_cast<int>(state.range(0)));
  const PointAStarContextCache target{{63, 63}};
  std::vector<Point> path;
  for (auto _ : state) {
    // The search appends, so the path would otherwise grow from round to round.
    path.clear();
    benchmark::DoNotOptimize(AStartAlg::TryGetPathNonAlloc(
        Point{0, 0}, [&](Point p) { return target.GoalReached(p); }, [&](Point a, Point b) { return maze.cost(a, b); },
        [&](Point p) { return target.FFunc(p); }, [&](Point p, std::vector<Point>& into) { maze.neighbors(p, into); },
        [] { return false; }, path));
  }
}
BENCHMARK(aPathAcrossTheMap)->ArgName("walls")->Arg(0)->Arg(25)->Unit(benchmark::kMicrosecond);
