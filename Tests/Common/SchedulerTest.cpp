/*
 * Checks a scheduler that runs pieces of work on the main thread in the order they were added,
 * until the time of the frame is used up, and leaves the rest to the next step. The clock is a
 * counter that each piece moves on by its own duration, so the results do not depend on the speed
 * of the machine.
 */
#include <gtest/gtest.h>
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Scene/Engine.h"

using namespace Quarnel::Common;

namespace {
std::int64_t ticks;  // of the clock

struct SchedulerTest : testing::Test {
  eng::Engine engine;
  eng::Context::Scope scope{engine};
  TimeLimitedMainThreadScheduler& scheduler = TimeLimitedMainThreadScheduler::Instance();
  std::string done;
  SchedulerTest() {
    // The counter outlives the fixture, so each test has to set it back.
    ticks = 0;
    engine.clock.ticks = [] { return ticks; };
  }
  eng::Task<> add(char name, int milliseconds) {
    return scheduler.RunAsync([=, this] {
      done += name;
      // One tick is 100 ns, so a millisecond is 10'000 of them.
      ticks += milliseconds * 10'000;
    });
  }
};

TEST_F(SchedulerTest, RunsInOrderUntilTheTimeOfTheFrameIsOver) {
  EXPECT_FALSE(add('a', 50).running());  // at once
  // The 50 ms of a have used up the time, so these four are queued.
  const eng::Task<> tasks[] = {add('b', 6), add('c', 6), add('d', 6), add('e', 1)};
  EXPECT_EQ(done, "a");
  engine.step(0);
  // The time is checked between pieces: after b 6 ms have passed and c may start, after c it is 12
  // and d has to wait.
  EXPECT_EQ(done, "abc");
  tasks[3].cancel();
  engine.step(0);
  EXPECT_EQ(done, "abcd");
  EXPECT_FALSE(tasks[3].running());
}
TEST_F(SchedulerTest, AlwaysRunsOnePieceThatIsNotCancelled) {
  // With no time at all one piece still runs in each pass, so the queue cannot stall. The
  // cancelled x is skipped and does not count as that piece, so b runs in the first step.
  scheduler.TimeLimitPerFrame = {};
  add('a', 0).forget();
  const eng::Task<> dropped = add('x', 0);
  add('b', 0).forget();
  add('c', 0).forget();
  dropped.cancel();
  engine.step(0);
  EXPECT_EQ(done, "ab");
  engine.step(0);
  EXPECT_EQ(done, "abc");
}
TEST_F(SchedulerTest, GivesResultsAndFailuresToThoseWhoWait) {
  const auto outer = scheduler.RunAsync([this] { return scheduler.RunAsync([] { return 5; }); });
  ASSERT_FALSE(outer.running());
  EXPECT_EQ(outer.state()->value->state()->value, 5);  // work that adds work
  const auto failing = scheduler.RunAsync([]() -> int { throw std::runtime_error("no"); });
  const auto next = scheduler.RunAsync([] { return 6; });
  // The exception goes into the task of its own piece, and the one behind it still runs.
  engine.step(0);
  EXPECT_TRUE(failing.state()->failure);
  EXPECT_EQ(next.state()->value, 6);
  failing.state()->seen = true;
}
TEST_F(SchedulerTest, SharesTheTimeOfAFrameWithOthers) {
  add('a', 0).forget();
  engine.step(0);
  engine.step(0);
  EXPECT_FALSE(scheduler.IsExpired());
  // 10 ms on the clock are enough to use up the time of the frame.
  ticks += 100'000;
  EXPECT_TRUE(scheduler.IsExpired());
  add('b', 0).forget();
  EXPECT_EQ(done, "ab");  // a pass opens a time of its own
  EXPECT_FALSE(scheduler.IsExpired());
}
}  // namespace
