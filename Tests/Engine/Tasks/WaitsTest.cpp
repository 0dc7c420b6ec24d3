/*
 * Checks when the different waits end within and across frames, and what limits and cancelling do
 * to them. The fixture stands in for the engine: step() moves the clock by hand and runs the waits
 * in the order of a frame, while note() adds a letter when its wait is over, so the text shows the
 * order.
 */
#include <gtest/gtest.h>
#include "Engine/Tasks/Waits.h"

using namespace eng;

namespace {
struct WaitsTest : testing::Test {
  Context context;
  Context::Scope scope{context};
  std::string seen;
  Task<> note(Task<> wait, char name) {
    co_await std::move(wait);
    seen += name;
  }
  // The frame number goes up before first runs, so whatever first starts already belongs to the
  // new frame. Real time ignores the scale.
  void step(double seconds, const std::function<void()>& first = {}) {
    ++context.clock.frame;
    context.clock.time += seconds * context.clock.scale;
    context.clock.realTime += seconds;
    if (first)
      first();
    the<Waits>().runEarly();
    the<Waits>().run();
    the<Waits>().runEndOfFrame();
  }
};

TEST_F(WaitsTest, EndInTheOrderOfTheirTimes) {
  // The two waits of 0.3 end in the order in which they began, and even a delay of 0 has to wait
  // for a step.
  for (auto [seconds, name] : {std::pair(0.3, 'c'), {0.1, 'a'}, {0.2, 'b'}, {0.3, 'd'}, {0.0, '0'}})
    note(delay(seconds), name).forget();
  EXPECT_EQ(seen, "");
  step(0.05);
  EXPECT_EQ(seen, "0");
  step(1);
  EXPECT_EQ(seen, "0abcd");
}
TEST_F(WaitsTest, TheNextFrameIsAnotherOneAlsoWhileTheNetworkIsRead) {
  note(nextFrame(), 'b').forget();
  // These begin after the new frame has started: the network and the end of the frame are still to
  // come in it, but d and e have to wait for another one.
  step(1, [&] {  // the network is read
    note(nextFrame(), 'd').forget();
    note(delay(0), 'e').forget();
    note(networkRead(), 'a').forget();
    note(endOfFrame(), 'c').forget();
  });
  EXPECT_EQ(seen, "abc");
  step(1);
  EXPECT_EQ(seen, "abcde");
}
TEST_F(WaitsTest, GameTimeMayStandStillWhileRealTimeGoesOn) {
  context.clock.scale = 0;
  note(delay(1), 'g').forget();
  note(realDelay(1), 'r').forget();
  step(5);
  EXPECT_EQ(seen, "r");
}
TEST_F(WaitsTest, AMomentTooShortForTheClockStillTakesAFrame) {
  step(3600);
  const auto hurry = [](std::string& seen) -> Task<> {
    // At 3600 seconds a double can't hold so small a step, so the end of the wait equals the
    // present time. Without a frame in between the loop would never return.
    for (;; seen += 'x')
      co_await delay(1e-14);
  };
  hurry(seen).forget();
  step(0.01);
  step(0.01);
  EXPECT_EQ(seen, "xx");
}
TEST_F(WaitsTest, AWaitMayHaveALimit) {
  Property<int> value;
  const auto wait = [&](Task<int> task, std::string& seen) -> Task<> {
    const std::optional<int> found = co_await within(10, task);
    seen += found ? std::to_string(*found) : "late";
    // Tells whether the limit has left the task running.
    seen += task.running() ? " runs " : " ";
  };
  wait(until([&] { return value(); }), seen).forget();
  step(9);
  value = 7;
  wait(until([&] { return value() > 7 ? 8 : 0; }), seen).forget();
  // The clock is at 18 and the second wait began at 9, so its limit is at 19; the next step passes
  // it.
  step(9);
  EXPECT_EQ(seen, "7 ");
  step(2);
  EXPECT_EQ(seen, "7 late ");
  // Comes after the limit and must not be heard.
  value = 8;

  Task<int> left = until([&] { return value() - 8; });
  const Task<> cancelled = wait(left, seen);
  cancelled.cancel();
  // The test still holds the task, but cancelling a wait with a limit ends it all the same.
  EXPECT_FALSE(left.running());
  step(20);
  EXPECT_EQ(seen, "7 late ");
}
TEST_F(WaitsTest, WhatIsCancelledNeitherRunsNorPilesUp) {
  for (int i = 0; i < 100'000; ++i) {
    // Goes at the end of each round and cancels its wait, long before the time it waits for.
    Latest waiting;
    waiting = note(delay(1e9), 'x');
  }
  step(2e9);
  EXPECT_EQ(seen, "");
}
TEST_F(WaitsTest, AMillionWaitsInARowNeedNoStack) {
  auto count = [](int& n) -> Task<> {
    for (; n < 1'000'000; ++n)
      co_await []() -> Task<> { co_return; }();
  };
  int n = 0;
  count(n).forget();
  EXPECT_EQ(n, 1'000'000);
}
}  // namespace
