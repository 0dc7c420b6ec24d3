/*
 * Checks the arithmetic of movement on the grid: the next whole coordinate in a direction, moves
 * that halt at each one, and the cells that a step newly covers.
 */
#include <gtest/gtest.h>
#include "GameServer.Map.Core/MapUtils.h"

using namespace Quarnel::GameServer;

TEST(MapUtils, KnowsTheNextWholeNumber) {
  // The last case lies so close below 0 that it counts as 0, so the next number is 1.
  const struct {
    float value, dir, nearest, distance;
  } cases[] = {{2, 1, 3, 1},          {2, -1, 1, 1},           {2.25f, -1, 2, 0.25f},
               {-0.25f, 1, 0, 0.25f}, {-0.25f, -1, -1, 0.75f}, {7.5f, 0, 7.5f, 0},
               {2.25f, 1, 3, 0.75f},  {-1e-9f, 1, 1, 1}};
  for (auto& c : cases) {
    EXPECT_EQ(MapUtils::GetNearestValue(c.value, c.dir), c.nearest) << c.value << " " << c.dir;
    EXPECT_EQ(MapUtils::GetDistanceToNextValue(c.value, c.dir), c.distance) << c.value << " " << c.dir;
  }
}
TEST(MapUtils, MovesFromNumberToNumberUntilTheTimeIsUp) {
  eng::Vec3 at{0.5f, 0};
  float budget = 1;
  std::vector<float> passed;
  while (MapUtils::TryMove(at, budget, 2, Direction::Right, at))
    passed.push_back(at.x);
  // A budget of 1 at speed 2 reaches 2 units: 0.5 to 1, 1 to 2, and the last 0.5 ends between two
  // cells.
  EXPECT_EQ(passed, (std::vector{1.0f, 2.0f, 2.5f}));
  budget = 1;
  EXPECT_FALSE(MapUtils::TryMove(at, budget, 2, Direction::None, at));
  EXPECT_EQ(budget, 1);
}
TEST(MapUtils, TellsWhichCellsAStepEnters) {
  const Point offset{-2, -2}, size{4, 4}, at{10, 10};
  EXPECT_EQ(MapUtils::GetMoveRect(offset, size, at, Direction::Left), (RectInt{7, 8, 1, 4}));
  EXPECT_EQ(MapUtils::GetMoveRect(offset, size, at, Direction::Down), (RectInt{8, 12, 4, 1}));
  EXPECT_EQ(MapUtils::MovePointAt(at, size, Direction::Up), (Point{10, 7}));
  std::vector<Point> points;
  MapUtils::GetAllPointsNonAlloc({1, 1, 2, 2}, points);
  EXPECT_EQ(points, (std::vector<Point>{{1, 1}, {1, 2}, {2, 1}, {2, 2}}));
}
