// Handlers that change, follow, end and replay at random while they are being called.
#include <gtest/gtest.h>
#include <deque>
#include <map>
#include <random>
#include "Engine/Reactive/Reactive.h"

using namespace eng;

namespace {
TEST(Reentrancy, EveryFollowerSeesAllChangesInOrderAndMirrorsStayTrue) {
  for (unsigned seed = 0; seed < 2000; ++seed) {
    std::mt19937 random(seed);
    auto chance = [&](unsigned percent) { return random() % 100 < percent; };
    Dictionary<int, int> dictionary;
    Stream<int> stream;
    std::vector<int> passed;  // what the first follower has seen
    struct Other {
      Subscriptions subs;
      std::size_t from = 0, seen = 0;
      std::map<int, int> mirror;
      bool ended = false;
    };
    std::deque<Other> others;
    int depth = 0, sent = 0;
    auto act = [&](auto& self) -> void {
      if (depth > 4)
        return;
      ++depth;
      if (chance(30))
        stream(++sent);
      if (chance(30))
        dictionary.put(int(random() % 5), int(random()));
      if (chance(20))
        dictionary.remove(int(random() % 5));
      if (chance(3))
        dictionary.clear();
      if (chance(15) && others.size() < 30) {
        auto& other = others.emplace_back();
        other.subs.on(stream, [&](int value) {
          EXPECT_FALSE(other.ended);
          if (!other.seen++)
            other.from = std::ranges::find(passed, value) - passed.begin();
          EXPECT_EQ(passed.at(other.from + other.seen - 1), value);
          self(self);
        });
        dictionary.each(
            other.subs,
            [&](int key, int value) {
              EXPECT_TRUE(other.mirror.emplace(key, value).second);
              self(self);
            },
            [&](int key, int value) {
              EXPECT_EQ(other.mirror[key], value);
              other.mirror.erase(key);
              self(self);
            });
      }
      if (chance(10) && !others.empty()) {
        auto& other = others[random() % others.size()];
        other.ended = true;
        other.subs.end();
      }
      --depth;
    };
    Subscriptions first;
    first.on(stream, [&](int value) { passed.push_back(value); });
    for (int i = 0; i < 12; ++i)
      act(act);
    std::map<int, int> now(dictionary.begin(), dictionary.end());
    for (auto& other : others)
      if (!other.ended)
        EXPECT_EQ(other.mirror, now) << "seed " << seed;
    ASSERT_FALSE(HasFailure()) << "seed " << seed;
  }
}
}  // namespace
