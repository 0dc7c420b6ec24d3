/*
 * Compares the A* search with a slow reference search on 300 generated mazes: both must give the
 * same answer and the same path, point by point. The fixture puts a context in scope for each test
 * and feeds the search from a maze. A second fixture replaces the clock and steps frames by hand,
 * to check the search that pauses between time slices. The last tests cover the lookup of objects
 * by cell and the table of cells.
 */
#include <gtest/gtest.h>
#include <map>
#include <set>
#include "Engine/Tasks/Waits.h"
#include "GameServer.Ai.Core/AStartAlg.h"
#include "GameServer.Ai.Core/SearchContexts.h"
#include "GameServer.Ai.Core/TimeLimits.h"
#include "Tests/GameServer.Ai.Core/Maze.h"

using namespace Quarnel::GameServer;
using Path = std::vector<Point>;

namespace Quarnel::GameServer {
static void PrintTo(const Point& p, std::ostream* out) { *out << "(" << p.x << "," << p.y << ")"; }
}  // namespace Quarnel::GameServer

namespace {
// The rules of the search with plain lists and tables: slow, and easy to check by reading.
bool searchPlainly(const Maze& maze, Point start, Point goal, int steps, Path& path) {
  const auto less = [](Point a, Point b) { return a.x != b.x ? a.x < b.x : a.y < b.y; };
  std::map<Point, int, decltype(less)> g(less), f(less);
  std::map<Point, Point, decltype(less)> cameFrom(less);
  std::set<Point, decltype(less)> closed(less);
  const auto distance = [&](Point p) { return std::abs(goal.x - p.x) + std::abs(goal.y - p.y); };
  Path open{start};
  g[start] = 0;
  f[start] = distance(start);
  Point near = start, end = start;
  bool found = false, stopped = false;
  while (!open.empty() && !found && !stopped) {
    auto best = open.begin();
    // The strict comparison keeps the first of several equal entries. The order of the open list
    // therefore decides ties, and with them the path.
    for (auto it = open.begin(); it != open.end(); ++it)
      if (f[*it] < f[*best])
        best = it;
    const Point current = *best;
    if ((found = current == goal)) {
      end = current;
      break;
    }
    // The last entry moves into the gap. Erasing in place would keep another order and so settle
    // later ties differently.
    std::swap(*best, open.back());
    open.pop_back();
    closed.insert(current);
    Path neighbors;
    maze.neighbors(current, neighbors);
    for (const Point n : neighbors) {
      // The step straight back is passed over before the budget is touched, so it costs no step.
      if (cameFrom.contains(current) && cameFrom[current] == n)
        continue;
      // The budget is asked before each neighbor: with 3 steps, three neighbors are handled and
      // the fourth ends the search.
      if ((stopped = steps-- == 0))
        break;
      const int cost = maze.cost(current, n);
      if (cost < 0 || (g.contains(n) && g[current] + cost >= g[n]))
        continue;
      cameFrom[n] = current;
      g[n] = g[current] + cost;
      f[n] = g[n] + distance(n);
      if (distance(n) < distance(near))
        near = n;
      // A cell that is already open keeps its place in the list when its cost falls; only its f
      // changes.
      if (std::ranges::find(open, n) == open.end() && !closed.contains(n))
        open.push_back(n);
    }
  }
  // A stopped search ends at the open cell with the least distance left, as f - g is just that
  // distance. With a budget of 0 the start has already left the open list, so the nearest cell
  // seen, the start itself, is taken.
  if (!found)
    end = stopped && !open.empty() ? *std::ranges::min_element(open, {}, [&](Point p) { return f[p] - g[p]; }) : near;
  Path back{end};
  // The start never gets a predecessor, since its g is 0 and a usable cost is not negative. So the
  // walk back ends there.
  while (cameFrom.contains(back.back()))
    back.push_back(cameFrom[back.back()]);
  path.insert(path.end(), back.rbegin(), back.rend());
  return found;
}

struct AStartAlgTest : testing::Test {
  eng::Context context;
  // Declared after the context, so that it ends before the context is destroyed.
  eng::Context::Scope scope{context};

  template <class Stop>
  static bool search(const Maze& maze, Point start, Point goal, Stop stop, Path& path) {
    const PointAStarContextCache target{goal};
    return AStartAlg::TryGetPathNonAlloc(
        start, [&](Point p) { return target.GoalReached(p); }, [&](Point a, Point b) { return maze.cost(a, b); },
        [&](Point p) { return target.FFunc(p); }, [&](Point p, Path& into) { maze.neighbors(p, into); }, stop, path);
  }
};

// Ties and early ends included: any other order of the open list would give other paths.
TEST_F(AStartAlgTest, FindsThePathsOfThePlainSearch) {
  int found = 0;
  for (int seed = 0; seed < 300; ++seed) {
    const Maze maze(20, static_cast<std::uint64_t>(seed), seed % 50);
    const Point start{seed % 20, seed / 20}, goal{19 - seed / 20, 10};
    // Every third seed gets a small budget, from 0 to 297 steps, so that searches are also cut
    // short; the others may run to their end.
    const int steps = seed % 3 ? 1'000'000 : seed;
    // Both paths begin with a point that is on no map. It must still be there afterwards, as a
    // path is appended to what the list holds.
    Path expected{{-1, -1}}, path{{-1, -1}};
    const bool reached = searchPlainly(maze, start, goal, steps, expected);
    // Counts down exactly as the plain search does, so both must also ask equally often and at the
    // same moments.
    int left = steps;
    EXPECT_EQ(search(maze, start, goal, [&] { return left-- == 0; }, path), reached) << seed;
    EXPECT_EQ(path, expected) << seed;
    found += reached;
  }
  // Both outcomes must be frequent, or the comparison would say little about one of them.
  EXPECT_GT(found, 50);
  EXPECT_LT(found, 250);
}
TEST_F(AStartAlgTest, EndsAtTheStartWhenThereIsNoWay) {
  Path path;
  const Maze open(5, 1, 0), walls(5, 1, 100);
  // A start that is the goal is found before the stop condition is asked even once; asking it
  // fails the test.
  EXPECT_TRUE(search(open, {2, 2}, {2, 2}, [] { return ADD_FAILURE(), true; }, path));
  EXPECT_FALSE(search(walls, {2, 2}, {0, 0}, [] { return false; }, path));
  EXPECT_FALSE(search(open, {2, 2}, {0, 0}, [] { return true; }, path));
  // Each of the three searches has appended the start alone.
  EXPECT_EQ(path, Path(3, Point{2, 2}));
}

// The clock moves on by a millisecond for every question.
struct SlicedSearchTest : AStartAlgTest {
  // Runs on from test to test, so only the difference between two readings means anything.
  static inline thread_local std::int64_t ticks = 0;
  SlicedSearchTest() {
    context.clock.ticks = [] { return ticks += 10000; };
  }
  void nextFrame() {
    ++context.clock.frame;
    eng::the<eng::Waits>().run();
  }
  Maze maze{30, 1, 0};
  // The task keeps references to the limit and to this fixture, so both must outlive it. With an
  // estimate of 0 the search spreads in all directions, which makes it long enough for many
  // slices.
  eng::Task<AStartAlg::Path> find(TimeLimitedContinuationTaskCache& limit) {
    return AStartAlg::TryGetPathNonAllocAsync(
        Point{0, 0}, [](Point p) { return p == Point{20, 20}; }, [this](Point a, Point b) { return maze.cost(a, b); },
        [](Point) { return 0; }, [this](Point p, Path& into) { maze.neighbors(p, into); },
        [&limit] { return limit.TryContinue(); });
  }
};
TEST_F(SlicedSearchTest, GoesOnInTheNextFrames) {
  TimeLimitedContinuationTaskCache limit(100, 0);
  const auto task = find(limit);
  int frames = 0;
  for (; task.running(); ++frames)
    nextFrame();
  Path expected;
  EXPECT_TRUE(AStartAlg::TryGetPathNonAlloc(
      Point{0, 0}, [](Point p) { return p == Point{20, 20}; }, [this](Point a, Point b) { return maze.cost(a, b); },
      [](Point) { return 0; }, [this](Point p, Path& into) { maze.neighbors(p, into); }, [] { return false; },
      expected));
  EXPECT_GT(frames, 10);
  // The first slice already runs inside find(), before any frame has passed.
  EXPECT_EQ(limit.Attempt(), frames + 1);
  EXPECT_TRUE(task.state()->value->reachesGoal);
  EXPECT_EQ(task.state()->value->points, expected);
}
TEST_F(SlicedSearchTest, EndsAfterItsSlices) {
  TimeLimitedContinuationTaskCache limit(100, 2);
  const auto task = find(limit);
  EXPECT_TRUE(task.running());
  nextFrame();
  ASSERT_FALSE(task.running());
  EXPECT_FALSE(task.state()->value->reachesGoal);
  // Two slices of 100 ms each: one in find(), one in the next frame.
  EXPECT_EQ(limit.TotalMillis(), 200);
}
TEST_F(SlicedSearchTest, EndsWhenItIsCancelled) {
  TimeLimitedContinuationTaskCache limit(100, 0);
  const auto task = find(limit);
  task.cancel();
  EXPECT_FALSE(task.running());
  EXPECT_FALSE(task.state()->value);
}
TEST_F(SlicedSearchTest, ADeadlineIsFixedWhenItIsMade) {
  const TimeLimitedPredicateCache limit(3);
  EXPECT_FALSE(limit.Test());
  EXPECT_FALSE(limit.Test());
  // Each question takes a millisecond, so the third one reaches the limit of 3. A deadline counted
  // anew from each question would never be reached.
  EXPECT_TRUE(limit.Test());
}

TEST(AnyPointGoalReachedCache, FindsTheFirstObjectOfACell) {
  struct Thing {
    Point at;
    Point GridPoint() const { return at; }
  };
  const Thing a{{1, 1}}, b{{2, 1}}, c{{2, 1}};
  const AnyPointGoalReachedCache<const Thing*> things{{&a, &b, &c}};
  // Two objects share the cell; the one listed first wins.
  EXPECT_EQ(*things.TryGet({2, 1}), &b);
  EXPECT_FALSE(things.GoalReached({1, 2}));
}

TEST(CellMapTest, KeepsItsCellsWithoutMemoryForMore) {
  CellMap<int> cells;
  cells.at({5, 5}, 7);
  // The failed growth must leave the table usable: the old cell keeps its 7, the 0 passed with it
  // is ignored because the cell exists, and a later cell can still be added.
  EXPECT_THROW(cells.at({1 << 30, 1 << 30}, 0), std::exception);
  EXPECT_EQ(cells.at({5, 5}, 0).first, 7);
  EXPECT_EQ(cells.at({70, 70}, 8).first, 8);
}
}  // namespace
