// Path search on the cells of a grid. The caller knows the ways:
//
//   bool goalReached(Point)
//   int gFunc(Point from, Point to)   what a step costs; a negative number: it is impossible
//   int fFunc(Point)                  how far away the goal may be
//   void neighborsFunc(Point, std::vector<Point>& into)
//
// The path is appended. It begins with the start and leads to the goal, or, when the answer is false, to the place that
// came nearest to it. No memory is taken once the pools are filled.
#pragma once
#include "Engine/Tasks/Task.h"
#include "GameServer.Ai.Core/AStarSearch.h"

namespace Quarnel::GameServer {
struct AStartAlg {
  // `needStopFunc` is asked for every step that is looked at; true ends the search there.
  template <class GoalReached, class GFunc, class FFunc, class Neighbors, class NeedStop>
  static bool TryGetPathNonAlloc(Point start, GoalReached goalReached, GFunc gFunc, FFunc fFunc,
                                 Neighbors neighborsFunc, NeedStop needStopFunc, std::vector<Point>& path) {
    AStarSearch search(start, std::move(goalReached), std::move(gFunc), std::move(fFunc), std::move(neighborsFunc));
    search.Run([&] { return needStopFunc() ? SearchCheck::Stop : SearchCheck::GoOn; });
    return search.BuildResponse(path);
  }

  // The same over several frames. `tryContinue` gives nothing to end the search, a task to wait for, or an empty one to
  // go on at once. What the functions refer to must live until the task is done.
  struct Path {
    bool reachesGoal = false;
    std::vector<Point> points;
  };
  template <class GoalReached, class GFunc, class FFunc, class Neighbors, class TryContinue>
  static eng::Task<Path> TryGetPathNonAllocAsync(Point start, GoalReached goalReached, GFunc gFunc, FFunc fFunc,
                                                 Neighbors neighborsFunc, TryContinue tryContinue) {
    AStarSearch search(start, std::move(goalReached), std::move(gFunc), std::move(fFunc), std::move(neighborsFunc));
    eng::Task<> wait;
    const auto check = [&] {
      std::optional<eng::Task<>> next = tryContinue();
      if (!next)
        return SearchCheck::Stop;
      wait = std::move(*next);
      return wait.running() ? SearchCheck::Wait : SearchCheck::GoOn;
    };
    while (!search.Run(check))
      co_await std::exchange(wait, {});
    Path path;
    path.reachesGoal = search.BuildResponse(path.points);
    co_return path;
  }
};
}  // namespace Quarnel::GameServer
