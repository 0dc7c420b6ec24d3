#include <gtest/gtest.h>
#include <string>
#include "Engine/Reactive/Reactive.h"

using namespace eng;
using Seen = std::vector<std::string>;

TEST(Property, TellsTheValueAtOnceAndThenOnlyOthers) {
  Property<int> p = 1;
  Subscriptions subs;
  std::vector<int> seen;
  subs.on(p, [&](int v) { seen.push_back(v); });
  p = 1;
  p = 2;
  p = 2;
  subs.clear();
  p = 3;
  EXPECT_EQ(seen, (std::vector{1, 2}));
}
TEST(Property, EveryFollowerSeesNestedChangesInTheirOrder) {
  Property<int> p = 0;
  Subscriptions subs;
  Seen seen;
  auto follow = [&](std::string name) {
    subs.on(p, [&seen, name](int v) { seen.push_back(name + std::to_string(v)); });
  };
  follow("a");
  subs.on(p, [&](const int& v) {
    if (v != 1)
      return;
    p = 2;
    EXPECT_EQ(v, 1);  // what a handler received stays as it was
  });
  follow("b");
  seen.clear();
  p = 1;
  EXPECT_EQ(seen, (Seen{"a1", "b1", "a2", "b2"}));
}
TEST(Property, FollowersMayEndOneAnotherAndThemselvesAndTheProperty) {
  auto p = std::make_unique<Property<int>>(0);
  Subscriptions one, two;
  int late = 0;
  one.on(*p, [&, kept = std::string(40, 'x')](int v) {
    if (!v)
      return;
    one.clear();
    two.clear();
    p.reset();
    EXPECT_EQ(kept, std::string(40, 'x'));
  });
  two.on(*p, [&](int) { ++late; });
  *p = 1;
  EXPECT_EQ(late, 1);
}
TEST(Property, AFailureReachesTheOneWhoMadeTheChangeAndHidesItFromNobody) {
  Property<int> p = 0;
  Subscriptions subs;
  int shown = -1;
  subs.on(p, [](int v) { v ? throw std::runtime_error("no") : void(); });
  subs.show([&] { p() ? throw std::runtime_error("nor here") : void(); });
  subs.show([&] { shown = p(); });
  EXPECT_THROW(p = 1, std::runtime_error);
  EXPECT_EQ(shown, 1);  // everybody has heard of the change
}
TEST(Property, TellsAHandlerOfTwoValuesOnlyChanges) {
  Property<int> p = 1;
  Subscriptions subs;
  std::vector<std::pair<int, int>> seen;
  subs.on(p, [&](int now, int before) { seen.emplace_back(now, before); });
  p = 2;
  p = 5;
  EXPECT_EQ(seen, (std::vector<std::pair<int, int>>{{2, 1}, {5, 2}}));
}
TEST(Display, RunsOnceAfterAllThatItReadHasChanged) {
  Property<int> a = 1, b = 10;
  Property<bool> wantsB = true;
  Subscriptions subs;
  std::vector<int> sums;
  subs.show([&] { sums.push_back(a() + (wantsB() ? b() : 0)); });
  subs.on(a, [&](int v) { b = v * 10; });
  a = 2;
  wantsB = false;
  b = 7;  // no longer read
  together([&] {
    a = 3;
    a = 4;
  });
  EXPECT_EQ(sums, (std::vector{11, 22, 2, 4}));
}
TEST(Display, ThatChangesWhatItShowsForEverIsReported) {
  Property<int> p = 0;
  Subscriptions subs;
  subs.show([&] {
    if (int now = p())
      p = now + 1;
  });
  EXPECT_THROW(p = 1, std::logic_error);
}
TEST(Expression, CallsOnlyWhenItsResultHasChanged) {
  Property<int> a = 1;
  Subscriptions subs;
  std::vector<bool> seen;
  subs.on([&] { return a() > 1; }, [&](bool v) { seen.push_back(v); });
  for (int v : {0, 1, 2, 3, 0})
    a = v;
  EXPECT_EQ(seen, (std::vector{false, true, false}));
}
TEST(Dictionary, ReplaysWhatIsThereThenTellsChangesInOrder) {
  Dictionary<int, std::string> d;
  d.put(1, "a");
  d.put(2, "b");
  Subscriptions subs;
  Seen seen;
  d.each(
      subs,
      [&](int k, const std::string& v) {
        if (k == 1 && v == "a")
          d.remove(2);  // while the replay runs
        seen.push_back("+" + std::to_string(k) + v);
      },
      [&](int k, const std::string& v) { seen.push_back("-" + std::to_string(k) + v); });
  EXPECT_EQ(seen, (Seen{"+2b", "-2b", "+1a"}));
  seen.clear();
  d.put(1, "a2");
  d.put(1, "a2");
  d.remove(7);
  d.clear();
  EXPECT_EQ(seen, (Seen{"-1a", "+1a2", "-1a2", "+1a2", "-1a2"}));
}
TEST(List, KeepsSubscriptionsWhileAnItemIsIn) {
  List<int> list;
  Property<int> p = 0;
  Subscriptions subs;
  Seen seen;
  list.add(1);  // there before: not told
  list.whileIn(subs, [&](int item, Subscriptions& whileIn) {
    seen.push_back("+" + std::to_string(item));
    whileIn.atEnd([&, item] { seen.push_back("-" + std::to_string(item)); });
  });
  for (int item : {2, 3, 4, 5})
    list.add(item);
  list.remove(2);
  list.move(0, 2);
  list.replace(0, 6);
  list.clear();
  EXPECT_EQ(seen, (Seen{"+2", "+3", "+4", "+5", "-2", "-3", "+6", "-4", "-5", "-6"}));
}
TEST(Event, CallsAlsoThoseWhoLeaveWhileItIsRaised) {
  Event<int> e;
  Subscriptions first, second;
  int calls = 0;
  first.on(e, [&](int) { second.clear(); });
  second.on(e, [&](int) { ++calls; });
  e(1);
  e(1);
  EXPECT_EQ(calls, 1);
}
TEST(Subscriptions, EndInTheirOrderAndTakeNothingAfterwards) {
  Subscriptions subs;
  Seen seen;
  subs.atEnd([&] { seen.push_back("one"); });
  subs.atEnd([&] { seen.push_back("two"); });
  subs.end();
  subs.atEnd([&] { seen.push_back("three"); });
  Property<int> p = 0;
  subs.on(p, [&](int) { seen.push_back("late"); });
  EXPECT_EQ(seen, (Seen{"one", "two", "three"}));
}
TEST(Event, CallsEveryoneWhoWasThereWhenItWasRaised) {
  Event<> event;
  Subscriptions subs;
  std::string seen;
  subs.on(event, [&] {
    seen += 'a';
    event.clear();
  });
  for (int i = 0; i < 10; ++i)
    subs.on(event, [&] { seen += 'b'; });
  event();
  EXPECT_EQ(seen, "abbbbbbbbbb");
  event();
  EXPECT_EQ(seen.size(), 11u);
}
