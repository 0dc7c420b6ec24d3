/*
 * Pins down how amounts and tank stats are written, how tanks are sorted, which stats belong to
 * which part, and which placement fits a size. These are plain functions without shared state, so
 * each test is a table of inputs and results. Several cases stand just beside a limit, where
 * rounding, cutting or an enum value out of range decides.
 */
#include <gtest/gtest.h>
#include <algorithm>
#include "Common/ClientUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/TankStats.h"
#include "Menu.Runtime/Shared/Widgets/LayoutChangeByScreenRatio.h"

namespace Quarnel::Menu {
TEST(FormatsTest, Money) {
  // The two numbers are the least and the most decimals. With -1 trailing zeros go, so "-2.50"
  // gives "-2.5"; with 0 the amount is rounded to a whole, 1234567.891 to 1 234 568. With 2 and 6,
  // "12" is filled up to "12.00", while 1234.5678901 is brought to 1234.567890 and loses its last
  // zero.
  const std::tuple<const char*, int, int, const char*> cases[] = {{"1234.5", -1, 6, "1 234.5"},
                                                                  {"1000", -1, 6, "1 000"},
                                                                  {"0.000001", -1, 6, "0.000001"},
                                                                  {"0", -1, 6, "0"},
                                                                  {"-2.50", -1, 6, "-2.5"},
                                                                  {"1234567.891", 0, 6, "1 234 568"},
                                                                  {"12", 2, 6, "12.00"},
                                                                  {"12.5", 2, 6, "12.50"},
                                                                  {"12.345", 2, 6, "12.345"},
                                                                  {"100", 2, 2, "100.00"},
                                                                  {"1234.5678901", 2, 6, "1 234.56789"}};
  for (const auto& [value, least, most, expected] : cases)
    EXPECT_EQ(FormatCurrencyValue(*eng::Decimal::parse(value), least, most), expected) << value;
  EXPECT_EQ(ToStringFormat(1234567), "1 234 567");
  // Zeros before a decimal point are part of the number and must stay.
  EXPECT_EQ(TrimTrailingZeros("1000"), "1000");
}
TEST(FormatsTest, StatsOfTanks) {
  // Stats are stored in thousandths and shown with at most two decimals, which are cut and not
  // rounded: 1255 gives "1.25" and 999 gives "0.99". Zeros left at the end go too, so 1009 becomes
  // 1.00 and then "1".
  const std::tuple<int, bool, const char*> cases[] = {
      {1050, false, "1.05"}, {1250, false, "1.25"},  {1255, false, "1.25"}, {1100, false, "1.1"}, {1005, false, "1"},
      {12000, false, "12"},  {25500, true, "25.5%"}, {0, true, "0%"},       {999, false, "0.99"}, {1009, false, "1"}};
  for (const auto& [value, percent, expected] : cases)
    EXPECT_EQ(NormalizeStat(value, percent), expected) << value;
}

TEST(FormatsTest, TanksHaveAnOrder) {
  using Tank = eng::Shared<Api::TankDto>;
  // The free tank has the highest rarity and still comes after the others, so being free weighs
  // more than rarity. "a" and "b" share a rarity and are ordered by their ids. The empty record
  // comes last without a filter and is left out by NotFreeTankFilter.
  const std::vector<std::pair<int, Tank>> garage{{1, Api::TankDto{.UniqueId = "free", .Rarity = 5, .IsFree = true}},
                                                 {2, {}},
                                                 {3, Api::TankDto{.UniqueId = "b", .Rarity = 1}},
                                                 {4, Api::TankDto{.UniqueId = "a", .Rarity = 1}},
                                                 {5, Api::TankDto{.UniqueId = "rare", .Rarity = 3}}};
  const auto order = [](const std::vector<Tank>& tanks) {
    std::string ids;
    for (const Tank& tank : tanks)
      ids += tank ? *tank->UniqueId + " " : "-";
    return ids;
  };
  EXPECT_EQ(order(SortedTanks(garage)), "rare a b free -");
  EXPECT_EQ(order(SortedTanks(garage, Common::NotFreeTankFilter)), "rare a b ");
}

TEST(FormatsTest, EachPartCarriesTwoStats) {
  using enum TankStatType;
  EXPECT_EQ(GetStatTypeByIndex(TankPartType::Tower, 0), Ricochet);
  EXPECT_EQ(GetStatTypeByIndex(TankPartType::Tower, 1), Damage);
  // An index above 1 gives the second stat, as 1 does.
  EXPECT_EQ(GetStatTypeByIndex(TankPartType::Tower, 7), Damage);
  EXPECT_EQ(GetStatTypeByIndex(TankPartType(4), 1), Armor);
  EXPECT_EQ(GetStatValue(Api::TankStats{.Luck = 7}, Luck), 7);
  // An unknown stat counts as 0 and an unknown part above yields Armor, but GetTankPart throws, as
  // it has no part to refer to.
  EXPECT_EQ(GetStatValue({}, TankStatType(8)), 0);
  const Api::TankDto tank{.PartBarrel = Api::TankPart{.PointsUsed = 3}};
  EXPECT_EQ(GetTankPart(tank, TankPartType::Barrel)->PointsUsed, 3);
  EXPECT_THROW(GetTankPart(tank, TankPartType(4)), std::out_of_range);
}

TEST(FormatsTest, PlacementsFollowTheSize) {
  using View = LayoutChangeByScreenRatio;
  const std::vector<View::Condition> conditions{{.value = 800, .applyIndex = 1}, {.value = 1200, .applyIndex = 2}};
  // The conditions are tried in order and the first limit that isn't exceeded wins: 700 fits both
  // and takes placement 1, 1000 is past 800 and takes 2, and 1300 fits none and gives 0.
  EXPECT_EQ(View::IndexFor({700, 0}, conditions, 0), 1);
  EXPECT_EQ(View::IndexFor({1000, 0}, conditions, 0), 2);
  EXPECT_EQ(View::IndexFor({1300, 0}, conditions, 0), 0);
}
}  // namespace Quarnel::Menu
