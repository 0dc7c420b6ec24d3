/*
 * Checks views that follow a reactive dictionary or list and keep a second collection in step with
 * it. A view is tied to a Subscriptions object, and clearing that ends the updates but leaves the
 * second collection as it was. The tests change the source and compare the result as text, so the
 * order of the entries is checked along with their content.
 */
#include <gtest/gtest.h>
#include <map>
#include "Common/CollectionSync.h"
#include "Common/DictionaryViews.h"

using namespace Quarnel::Common;
using Numbers = eng::Dictionary<std::string, int>;

namespace {
// Key and value are joined without a separator, so "212 " is the key 2 with the value 12.
std::string textOf(const auto& dictionary) {
  std::string text;
  for (const auto& [key, value] : dictionary)
    text += fmt::format("{}{} ", key, value);
  return text;
}
struct DictionaryViewsTest : testing::Test {
  Numbers source;
  eng::Subscriptions subscriptions;
  DictionaryViewsTest() {
    source.put("a", 1);
    source.put("b", 2);
    source.put("c", 3);
  }
};

TEST_F(DictionaryViewsTest, SubscribeTellsWhatIsThereAndWhatChanges) {
  std::string seen;
  Subscribe(
      subscriptions, source,
      [&](const std::string& key, int value) {
        seen += fmt::format("+{}{} ", key, value);
        // The callback changes the source while its entries are still being told. b is gone before
        // its turn and is not mentioned, c comes once with its new 9, and d comes once although it
        // was added meanwhile.
        if (key == "a") {
          source.remove("b");
          source.put("c", 9);
          source.put("d", 4);
        }
      },
      [&](const std::string& key, int value) { seen += fmt::format("-{}{} ", key, value); }, [&] { seen += "clear "; });
  EXPECT_EQ(seen, "+a1 +c9 +d4 ");
  seen.clear();
  // Replacing a value is told as a removal of the old one followed by an addition, -c9 +c4.
  // Clearing the source has a callback of its own and tells no removal for the single entries.
  source.put("c", 4);
  source.clear();
  subscriptions.clear();
  source.put("d", 1);
  EXPECT_EQ(seen, "-c9 +c4 clear ");
}
TEST_F(DictionaryViewsTest, AFollowerThatEndsDuringTheReplayHearsNoMore) {
  int calls = 0;
  FollowWithPresent(subscriptions, source, [&](const auto&) {
    ++calls;
    // Ending the subscription inside the first call must stop the replay too, with b and c still
    // to come.
    subscriptions.clear();
  });
  EXPECT_EQ(calls, 1);
}
TEST_F(DictionaryViewsTest, WithFilterHoldsWhatPasses) {
  Numbers odd;
  WithFilter(subscriptions, source, [](int value) { return value % 2 == 1; }, odd);
  EXPECT_EQ(textOf(odd), "a1 c3 ");
  source.put("a", 4);
  source.put("b", 5);
  source.put("c", 7);
  // c went from 3 to 7 and kept its place. Had it been removed and added again, it would stand
  // behind b, which entered before that change.
  EXPECT_EQ(textOf(odd), "c7 b5 ");
  source.remove("c");
  EXPECT_EQ(textOf(odd), "b5 ");
  subscriptions.clear();
  source.clear();
  EXPECT_EQ(textOf(odd), "b5 ");
}
TEST_F(DictionaryViewsTest, WithReactiveFilterFollowsTheFlagOfEachValue) {
  // The value of an entry is the index of its flag, so a with 1 depends on flags[1] and b with 2
  // on flags[2].
  eng::Property<bool> flags[] = {true, false, false, false};
  eng::Dictionary<std::string, int> on;
  source.remove("c");
  WithReactiveFilter(subscriptions, source, [&](int value) { return flags[value](); }, on);
  EXPECT_EQ(textOf(on), "");
  flags[1] = true;
  flags[2] = true;
  EXPECT_EQ(textOf(on), "a1 b2 ");
  flags[1] = false;
  // b now asks flags[3], which is still false, so it leaves although flags[2] is true.
  source.put("b", 3);
  EXPECT_EQ(textOf(on), "");
  flags[2] = false;  // no longer asked
  flags[3] = true;
  EXPECT_EQ(textOf(on), "b3 ");
  source.remove("b");
  flags[3] = false;
  flags[3] = true;
  EXPECT_EQ(textOf(on), "");
  flags[1] = true;
  subscriptions.clear();
  flags[1] = false;
  EXPECT_EQ(textOf(on), "a1 ");
}
TEST_F(DictionaryViewsTest, OtherKeysAndValues) {
  eng::Dictionary<int, int> byParity;
  eng::Dictionary<std::string, std::string> texts;
  MapKeys(subscriptions, source, [](int value) { return value % 2; }, byParity);
  MapValues(subscriptions, source, [](int value) { return std::string(std::size_t(value), '!'); }, texts);
  // Entries of the same parity share a key and the later one wins, so c's 3 replaces a's 1. When b
  // changes from 2 to 1, the key 0 disappears and its 1 overwrites the 3.
  EXPECT_EQ(textOf(byParity), "13 02 ");
  EXPECT_EQ(textOf(texts), "a! b!! c!!! ");
  source.put("b", 1);
  EXPECT_EQ(textOf(byParity), "11 ");
  EXPECT_EQ(textOf(texts), "a! b! c!!! ");
}
TEST_F(DictionaryViewsTest, ObserveKeyTellsTheValueOrAnEmptyOne) {
  std::vector<int> seen;
  ObserveKey(subscriptions, source, "d", [&](int value) { seen.push_back(value); });
  source.put("d", 4);
  source.put("a", 9);
  source.put("d", 5);
  source.put("d", 5);
  source.remove("d");
  source.clear();
  // The first 0 comes at once, as d is absent. Putting an equal 5 again is told, a change of
  // another key is not, and clearing gives one more 0 although d was already removed.
  EXPECT_EQ(seen, (std::vector{0, 4, 5, 5, 0, 0}));
}
TEST_F(DictionaryViewsTest, ConnectToKeepsAValueWhileItsItemIsIn) {
  eng::List<int> items;
  std::map<int, std::string> made;
  std::string deleted;
  items.add(1);
  // The 1 that was in the list beforehand gets no value, which is why replacing it below deletes
  // nothing.
  ConnectTo(
      subscriptions, items, made, [](int item) { return item % 10; }, [](int item) { return std::to_string(item); },
      [&](const std::string& value) { deleted += value + ' '; });
  // 12 has the same key as 2, so the value made for 2 is deleted and 12 takes its place.
  for (int item : {2, 3, 12, 4})
    items.add(item);
  items.remove(3);
  items.replace(0, 5);
  EXPECT_EQ(textOf(made), "212 44 55 ");
  items.clear();
  EXPECT_EQ(textOf(made), "");
  // Clearing deletes in the order of the list, 5 12 4, and not in that of the map, which would be
  // 12 4 5.
  EXPECT_EQ(deleted, "2 3 5 12 4 ");
}
TEST_F(DictionaryViewsTest, ToReactiveDictionaryHoldsTheItemsByTheirKeys) {
  eng::List<int> items;
  eng::Dictionary<int, int> byLastDigit;
  eng::Dictionary<int, std::string> texts;
  const auto lastDigit = [](int item) { return item % 10; };
  ToReactiveDictionary(subscriptions, items, lastDigit, byLastDigit);
  ToReactiveDictionary(subscriptions, items, lastDigit, [](int item) { return fmt::format("<{}>", item); }, texts);
  for (int item : {1, 2, 3})
    items.add(item);
  items.remove(2);
  // 11 has the same last digit as the 1 it replaces, so the entry keeps its key and place and only
  // its value changes.
  items.replace(0, 11);
  items.replace(1, 14);  // the other key's entry stays
  EXPECT_EQ(textOf(byLastDigit), "111 33 414 ");
  EXPECT_EQ(textOf(texts), "1<11> 3<3> 4<14> ");
  items.clear();
  EXPECT_EQ(textOf(byLastDigit), "");
}
TEST_F(DictionaryViewsTest, SyncWithMakesEqual) {
  std::vector<char> list{'a', 'b', 'c'};
  SyncWith(list, std::vector{'c', 'd', 'a'});
  // What stays keeps its order and what is new goes to the end, so the list has the same elements
  // as the target but not their order.
  EXPECT_EQ(list, (std::vector{'a', 'c', 'd'}));
  SyncWith(source, std::map<std::string, int>{{"b", 7}, {"d", 8}});
  EXPECT_EQ(textOf(source), "b7 d8 ");
}
}  // namespace
