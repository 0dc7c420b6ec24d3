/*
 * Checks how a CollectionTransformer keeps views in step with keyed values: it makes a view for a
 * new key, sets a view whose value differs and drops the views whose keys are gone. The fixture's
 * three callbacks write each step into one log, so the tests compare the calls and their order as
 * text. Values come by a merge or from a dictionary that is followed until its owner is cleared.
 */
#include <gtest/gtest.h>
#include "Menu.Runtime/Shared/CollectionTransformer.h"

namespace Quarnel::Menu {
// Views are numbers from 1; a value below 0 gets none.
struct CollectionTransformerTest : testing::Test {
  using Binder = CollectionTransformer<std::string, int, int>;
  std::string log;
  int views = 0;
  // The callbacks are given in the order set, make, drop. The binder is declared after the log and
  // the counter that they use, so it is destroyed before them.
  Binder binder{[this](int view, int value) { log += fmt::format("set {} {}, ", view, value); },
                [this](const std::string& key, int value) {
                  log += "make " + key + ", ";
                  // 0 is the empty view. The other numbers are never used twice, so the log tells
                  // a new view from one that was kept.
                  return value < 0 ? 0 : ++views;
                },
                [this](const std::string& key, int view) { log += fmt::format("drop {} {}, ", key, view); }};
  std::string after(auto change) {
    log.clear();
    change();
    return log;
  }
};

TEST_F(CollectionTransformerTest, AMergeTouchesOnlyWhatDiffers) {
  EXPECT_EQ(after([&] { EXPECT_TRUE(binder.MergeItems({{"a", 1}, {"b", 2}})); }), "make a, set 1 1, make b, set 2 2, ");
  EXPECT_EQ(after([&] { EXPECT_FALSE(binder.MergeItems({{"a", 1}, {"b", 2}})); }), "");
  // "b" keeps its view 2 and is only set anew, and the drop of "a" comes after that.
  EXPECT_EQ(after([&] { EXPECT_TRUE(binder.MergeItems({{"b", 3}})); }), "set 2 3, drop a 1, ");
  EXPECT_EQ(after([&] { EXPECT_TRUE(binder.MergeItems(Binder::Values())); }), "drop b 2, ");
  EXPECT_EQ(binder.ItemsCount()(), 0);
  // Both values get the key "same". The merge must refuse them before its first callback, which is
  // why the log stays empty.
  const auto twins = [&] { binder.MergeItems(std::vector{1, 2}, [](int) { return std::string("same"); }); };
  EXPECT_EQ(after([&] { EXPECT_THROW(twins(), std::invalid_argument); }), "");
}

TEST_F(CollectionTransformerTest, EqualValuesAreToldApartByTheirPlaces) {
  using Stake = IndexValue<int>;
  std::string shown;
  // The view is the place plus one, because place 0 would otherwise give the empty view.
  CollectionTransformer<int, Stake, int> stakes{
      [&](int, const Stake& stake) { shown += fmt::format("{}:{} ", stake.Index, stake.Value); },
      [](int place, const Stake&) { return place + 1; }, [&](int place, int) { shown += fmt::format("-{} ", place); }};
  stakes.MergeItems(std::vector<Stake>{{0, 5}, {1, 5}, {2, 9}}, &Stake::Index);
  // Place 0 still holds 5 and isn't touched, place 1 goes from 5 to 9 and is set, and place 2 is
  // dropped. With the values as keys the two fives would clash.
  stakes.MergeItems(std::vector<Stake>{{0, 5}, {1, 9}}, &Stake::Index);
  EXPECT_EQ(shown, "0:5 1:5 2:9 1:9 -2 ");
}

TEST_F(CollectionTransformerTest, FollowsADictionary) {
  eng::Dictionary<std::string, int> source;
  eng::Subscriptions owner;
  source.put("odd", 1);
  source.put("even", 2);
  // Whatever was merged earlier is dropped on connecting, since the dictionary doesn't have it.
  binder.MergeItems({{"left over", 8}});
  EXPECT_EQ(after([&] { binder.ConnectDictionary(owner, source, [](int value) { return value % 2 == 0; }); }),
            "make even, set 2 2, drop left over 1, ");
  // 3 no longer passes the filter, so the view goes. When 4 passes again, a new view is made,
  // number 3.
  EXPECT_EQ(after([&] { source.put("even", 3); }), "drop even 2, ");
  EXPECT_EQ(after([&] { source.put("even", 4); }), "make even, set 3 4, ");
  EXPECT_EQ(after([&] { source.put("other", 5); }), "");
  EXPECT_EQ(after([&] { source.clear(); }), "drop even 3, ");
  owner.clear();
  EXPECT_EQ(after([&] { source.put("late", 6); }), "");
}

TEST_F(CollectionTransformerTest, AnEmptyViewIsCountedAndNothingElse) {
  std::string told;
  eng::Subscriptions owner;
  // Merged before anyone listens, so "+before" is not among what is told.
  binder.MergeItems({{"before", 1}});
  owner.on(binder.ObserveCreate(), [&](const Binder::Shown& shown) { told += "+" + shown.key; });
  owner.on(binder.ObserveSetup(), [&](const Binder::Shown& shown) { told += "=" + shown.key; });
  owner.on(binder.ObserveDelete(), [&](const Binder::Gone& gone) { told += "-" + gone.key; });
  // The entry without a view is counted, yet the merge returns false and calls no set. Clear later
  // drops only "before", and no deletion is told for "none".
  EXPECT_EQ(after([&] { EXPECT_FALSE(binder.MergeItems({{"before", 1}, {"none", -1}})); }), "make none, ");
  EXPECT_EQ(binder.ItemsCount()(), 2);
  EXPECT_EQ(after([&] { binder.Clear(); }), "drop before 1, ");
  EXPECT_EQ(told, "+none-before");
}
}  // namespace Quarnel::Menu
