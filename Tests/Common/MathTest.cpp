/*
 * Checks small helpers for rectangles, points, weighted choice, lists, sets and teams, mostly at
 * their edges: ranges that are empty, indexes outside a list, weights below zero and values that
 * are absent.
 */
#include <gtest/gtest.h>
#include <map>
#include "Common/ClientUtils.h"
#include "Common/ListExtensions.h"
#include "Common/MathUtils.h"
#include "Engine/Base/Context.h"

using namespace Quarnel::Common;

namespace {
struct Rect {
  int x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
};
struct Point {
  int x, y;
  bool operator==(const Point&) const = default;
};

TEST(MathUtils, KnowsTheGrid) {
  using namespace MathUtils;
  EXPECT_EQ(Intersection(Rect{0, 0, 2, 2}, Rect{1, 1, 2, 2}), (Rect{1, 1, 1, 1}));
  // Rectangles that only touch share no area and give the empty one.
  EXPECT_EQ(Intersection(Rect{0, 0, 2, 2}, Rect{2, 0, 2, 2}), Rect());
  // The gaps between the edges count, not the corners: 3 - 1 = 2 across and 5 - 1 = 4 down make 6.
  EXPECT_EQ(GetManhattanDistance(Rect{0, 0, 1, 1}, Rect{3, 5, 1, 1}), 6);
  EXPECT_EQ(GetManhattanDistance(Rect{3, 5, 1, 1}, Rect{0, 0, 1, 1}), 6);
  EXPECT_EQ(GetManhattanDistance(Rect{0, 0, 4, 4}, Rect{2, 4, 1, 1}), 0);
  // A point inside comes back unchanged and is not moved to the border.
  EXPECT_EQ(GetNearPointOnEdge(Rect{0, 0, 10, 4}, Point{3, 1}), (Point{3, 1}));
  EXPECT_EQ(Sign(Point{-7, 0}), (Point{-1, 0}));
  EXPECT_EQ(ManhattanDistance(Point{-7, 2}), 9);
  // 15 lies beyond the source range and is held at its end. The next case has a source range of no
  // length, which gives the lower target instead of a division by zero.
  EXPECT_EQ(Remap(0, 10, 100, 200, 15), 200);
  EXPECT_EQ(Remap(5, 5, 1, 2, 9), 1);
}
TEST(MathUtils, ChoosesByWeight) {
  eng::Context context;
  eng::Context::Scope scope(context);
  int counts[3] = {};
  for (int i = 0; i < 4000; ++i)
    ++counts[MathUtils::GetRandomIndexByWeight(std::array{3, -5, 1})];
  // The negative weight counts as zero, so index 0 gets 3 of 4 parts, 3000 of 4000. The standard
  // deviation is about 27, so 150 leaves ample room for chance.
  EXPECT_NEAR(counts[0], 3000, 150);
  EXPECT_EQ(counts[1], 0);
  // With no weight above zero there is nothing to choose, and the index is -1.
  EXPECT_EQ(MathUtils::GetRandomIndexByWeight(std::array{0, -2}), -1);
  EXPECT_EQ(MathUtils::GetRandomIndexByWeight({}), -1);
}
TEST(ListExtensions, StayInsideTheList) {
  const std::vector<std::string> list{"a", "b", "c"};
  EXPECT_EQ(GetNextElement(list, std::string("c")), "a");
  EXPECT_EQ(GetPreviousElement(list, std::string("a")), "c");
  // An element that is not in the list has no neighbour and is returned itself.
  EXPECT_EQ(GetPreviousElement(list, std::string("x")), "x");
  EXPECT_EQ(GetOrDefault(list, -1, "none"), "none");
  EXPECT_EQ(GetOrDefault(list, 3), "");
  EXPECT_EQ(GetOrDefault(list, 2), "c");
  EXPECT_EQ(GetRandomElement(std::vector<int>()), 0);
  EXPECT_TRUE(Empty(std::optional<std::vector<int>>()));
  const std::set<int> a{1, 2}, b = ToHashSet(std::vector{2, 1, 2}, std::identity()), c{1, 3};
  // The sets are compared by content, not by address, and the repeated 2 collapses on the way into
  // b.
  EXPECT_TRUE(IsEqualsOtherHash(&a, &b));
  EXPECT_FALSE(IsEqualsOtherHash(&a, &c));
  // The type is spelled out because it cannot be deduced from nullptr.
  EXPECT_FALSE(IsEqualsOtherHash<std::set<int>>(&a, nullptr));
}
TEST(ClientUtils, TeamsAndGroups) {
  // 0 does not match even itself, so two players with 0 are not in the same team.
  EXPECT_FALSE(IsSameTeam(0, 0));
  EXPECT_TRUE(IsSameTeam(2, 2));
  EXPECT_FALSE(IsSameTeam(1, 2));
  struct Match {
    int GroupSize, TeamsCount;
  };
  using Info = std::optional<Match>;
  EXPECT_TRUE(HaveGroupRequirements(Info(), 1));
  EXPECT_FALSE(HaveGroupRequirements(Info(), 2));
  // With 4 and 2 the second argument may be 2 but not 3. A TeamsCount of 1 or 0 refuses 2 as well.
  EXPECT_TRUE(HaveGroupRequirements(Info({4, 2}), 2));
  EXPECT_FALSE(HaveGroupRequirements(Info({4, 2}), 3));
  EXPECT_FALSE(HaveGroupRequirements(Info({4, 1}), 2));
  EXPECT_FALSE(HaveGroupRequirements(Info({4, 0}), 2));
}
}  // namespace
