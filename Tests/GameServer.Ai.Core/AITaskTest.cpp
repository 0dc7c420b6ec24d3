/*
 * Checks how AI tasks start, update and stop one another in stacks, groups, sequences, switches
 * and timers. Probes write a mark for each call into one shared string, and a test compares that
 * string with the exact order it expects. Whether a probe is complete is a flag set by hand, and
 * time is the context's clock, which moves only when a test moves it.
 */
#include <gtest/gtest.h>
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer.Ai.Core/AITaskSwitches.h"
#include "GameServer.Ai.Core/AITaskTimers.h"
#include "GameServer.Ai.Core/FullOverlappedTaskStack.h"

using namespace Quarnel::GameServer;

namespace {
struct AITaskTest : testing::Test {
  eng::Context context;
  eng::Context::Scope scope{context};
  std::string seen;  // "+a" started, "a" updated, "-a" stopped

  struct Probe : AITask {
    std::string& seen;
    const char name;
    bool completed = false;
    // Run after the mark is written, so what they cause appears behind it.
    std::function<void()> onStart, onUpdate;
    Probe(std::string& s, char n) : seen(s), name(n) {}
    bool IsCompleted() const override { return completed; }
    void OnStart() override {
      (seen += '+') += name;
      if (onStart)
        onStart();
    }
    void OnStop() override { (seen += '-') += name; }
    void OnUpdate() override {
      seen += name;
      if (onUpdate)
        onUpdate();
    }
  };
  std::shared_ptr<Probe> probe(char name) { return std::make_shared<Probe>(seen, name); }
  std::shared_ptr<Probe> a = probe('a'), b = probe('b'), c = probe('c');
  // A task that is complete from the start, to be passed over without a mark.
  const AITaskPtr nope = std::make_shared<NopeAITask>();

  // Clears first, so the result holds only what this action caused.
  std::string of(auto action) {
    seen.clear();
    action();
    return seen;
  }
  std::string start(AITask& task) {
    return of([&] { task.Start(); });
  }
  std::string stop(AITask& task) {
    return of([&] { task.Stop(); });
  }
  std::string update(AITask& task) {
    return of([&] { task.Update(); });
  }
};
struct OpenStack : AITaskStack {
  using AITaskStack::RemoveTask;
};

TEST_F(AITaskTest, AStackRunsItsTopAndGoesOnBelow) {
  AITaskStack stack;
  stack.PushActiveTask(c);
  stack.PushActiveTask(nullptr);
  // From the bottom the stack is now c, a, nope, b. The null was ignored, and nope is skipped on
  // the way down.
  stack.DefaultTasks = {a, nope, b};
  EXPECT_EQ(start(stack), "+b");
  EXPECT_EQ(update(stack), "b");
  b->completed = true;
  EXPECT_EQ(update(stack), "-b+aa") << "the next one that runs is updated at once";
  a->completed = true;
  EXPECT_EQ(update(stack), "-a+cc") << "pushed before the start, it lies below";
  c->completed = true;
  EXPECT_EQ(update(stack), "-c");
  EXPECT_TRUE(stack.IsCompleted());
}
TEST_F(AITaskTest, AStackWaitsForATopThatWasStopped) {
  AITaskStack stack;
  stack.SetDefaultTask(a);
  stack.Start();
  EXPECT_EQ(of([&] { stack.PushActiveTask(b); }), "-a+b");
  b->Stop();
  // b is neither running nor complete, so the stack does not fall back to a until the flag is set.
  // There is no "-b" then, as b has already stopped.
  EXPECT_EQ(update(stack), "");
  b->completed = true;
  EXPECT_EQ(update(stack), "+aa");
  EXPECT_EQ(stop(stack), "-a");
  EXPECT_EQ(start(stack), "+a");
}
TEST_F(AITaskTest, NoTaskLiesOnAStackTwice) {
  OpenStack stack;
  stack.DefaultTasks = {a, b};
  stack.Start();
  // Pushing the task on top restarts it; pushing one from below moves it up.
  EXPECT_EQ(of([&] { stack.PushActiveTask(b); }), "-b+b");
  EXPECT_EQ(of([&] { stack.PushActiveTask(a); }), "-b+a");
  a->completed = true;
  EXPECT_EQ(update(stack), "-a+bb");
  b->completed = true;
  update(stack);
  EXPECT_TRUE(stack.IsCompleted());
}
TEST_F(AITaskTest, ATaskIsTakenOffWhereverItLies) {
  OpenStack stack;
  stack.DefaultTasks = {a, b, c};
  stack.Start();
  EXPECT_EQ(of([&] { stack.RemoveTask(b); }), "");
  c->Stop();
  // b was taken out without a mark, so a comes next, and c has no second stop.
  EXPECT_EQ(of([&] { stack.RemoveTask(c); }), "+a");
  EXPECT_EQ(of([&] { stack.RemoveTask(b); }), "") << "it is not there any more";
}
TEST_F(AITaskTest, ATaskMayChangeTheTreeInWhichItRuns) {
  OpenStack stack;
  auto last = probe('x');
  // A raw pointer, because last is moved from below and a shared one inside the task's own
  // function would keep the task alive for good.
  last->onUpdate = [&, kept = last.get()] {
    stack.RemoveTask(stack.ActiveTask());
    (seen += '.') += kept->name;
  };
  stack.DefaultTasks = {std::make_shared<CompositeAITask>(std::vector<AITaskPtr>{a, b}), std::move(last)};
  stack.Start();
  // x removes itself, the group below starts, and only then does x's function finish with ".x".
  EXPECT_EQ(update(stack), "x-x+a+b.x");
  stack.Stop();
  // Pushes c while the group is still starting its children, which stops the group between a and
  // b.
  a->onStart = [&] { stack.PushActiveTask(c); };
  stack.DefaultTasks.pop_back();
  EXPECT_EQ(start(stack), "+a-a+c") << "b is not started any more";
}
TEST_F(AITaskTest, GroupsRunTheirChildrenSideBySide) {
  CompositeAITask all({a, b});
  EXPECT_EQ(start(all), "+a+b");
  b->completed = true;
  // A completed child is no longer updated but stays started until the group stops.
  EXPECT_EQ(update(all), "a");
  EXPECT_FALSE(all.IsCompleted());
  all.Op = CompositeAITask::ConditionOp::Any;
  EXPECT_TRUE(all.IsCompleted());
  EXPECT_EQ(stop(all), "-a-b");
  CompositeAITask empty;
  // With no children, All holds and Any does not.
  EXPECT_TRUE(empty.IsCompleted());
  empty.Op = CompositeAITask::ConditionOp::Any;
  EXPECT_FALSE(empty.IsCompleted());
}
TEST_F(AITaskTest, ASequencePassesOverWhatIsComplete) {
  SequenceAITask sequence({nope, a, nope, b});
  EXPECT_EQ(start(sequence), "+aa");
  a->completed = true;
  EXPECT_EQ(update(sequence), "-a+bb");
  EXPECT_EQ(stop(sequence), "-b");
  EXPECT_FALSE(sequence.IsCompleted());
  a->completed = b->completed = true;
  // A new start begins at the front again. Completed probes are started and stopped but not
  // updated.
  EXPECT_EQ(start(sequence), "+a-a+b-b");
  EXPECT_TRUE(sequence.IsCompleted());
}
TEST_F(AITaskTest, ARepeatedTaskStartsAnew) {
  RepeatAITask repeat(a);
  EXPECT_EQ(start(repeat), "+a");
  a->completed = true;
  // a remains complete, yet it is restarted only once per update, so the loop cannot run forever.
  EXPECT_EQ(update(repeat), "-a+a");
  EXPECT_FALSE(repeat.IsCompleted());
}
TEST_F(AITaskTest, ChanceKeepsToTheWeights) {
  RandomSwitchWithTimeoutAITask weighted({a, b, c});
  // The third weight is missing and counts as 1, so a gets 3 of 4 draws: 3000 of 4000. The zero
  // keeps b out.
  weighted.Weights = {3, 0};
  weighted.Delay = 2;
  weighted.Start();
  seen.clear();
  int ofA = 0;
  for (int draws = 0; draws < 4000; ++draws) {
    weighted.Update();
    context.clock.time += 2;
    ofA += a->IsActive();
  }
  EXPECT_NEAR(ofA, 3000, 100);
  EXPECT_EQ(seen.find('b'), seen.npos);
  EXPECT_EQ(seen.find("+a+a"), seen.npos);
  EXPECT_EQ(seen.find("-a+a"), seen.npos) << "drawn again, it goes on";

  // Without a weight above zero nothing is drawn and nothing starts.
  weighted.Weights = {0, -1, 0};
  weighted.Stop();
  EXPECT_EQ(start(weighted) + update(weighted), "");
}
TEST_F(AITaskTest, ASwitchDrawsWhenItStarts) {
  RandomSwitchAITask evenly({a, b});
  int ofA = 0;
  for (int i = 0; i < 1000; ++i) {
    evenly.Start();
    ofA += a->IsActive();
    evenly.Stop();
  }
  // The draw is random, so the count may stray by 60 from the half.
  EXPECT_NEAR(ofA, 500, 60);
  EXPECT_TRUE(RandomSwitchAITask().IsCompleted());
}
TEST_F(AITaskTest, TimesRunFromTheLastStart) {
  TimeoutAITask timeout(10, a);
  EXPECT_TRUE(timeout.IsCompleted());
  timeout.Start();
  context.clock.time = 8;
  EXPECT_FALSE(timeout.IsCompleted());
  // The restart at 8 also restarts the child and moves the end to 8 + 10 = 18. Reaching it
  // completes the timeout but leaves a running.
  EXPECT_EQ(of([&] { timeout.RestartTimer(); }), "-a+a");
  context.clock.time = 17.9;
  EXPECT_FALSE(timeout.IsCompleted());
  context.clock.time = 18;
  EXPECT_TRUE(timeout.IsCompleted());
  EXPECT_TRUE(a->IsActive());

  // Equal bounds leave nothing to chance: 18 + 1.5 = 19.5.
  RandomTimeSleepAITask sleep(1.5f, 1.5f);
  sleep.Start();
  EXPECT_FALSE(sleep.IsCompleted());
  context.clock.time = 19.5;
  EXPECT_TRUE(sleep.IsCompleted());
}
TEST_F(AITaskTest, AHiddenTankDoesSomethingElse) {
  eng::Property<int> covered = 15;
  // The return type is spelled out because a lambda would otherwise return a copy, not the
  // property that is watched.
  FullOverlappedTaskStack stack([&](auto&) -> const eng::PropertyView<int>& { return covered; });
  stack.SetDefaultTask(a);
  stack.OnOverlapTask = b;
  EXPECT_EQ(start(stack), "+a");
  // 15 is not enough and 16 is. The stack reacts inside the assignment, without an update.
  EXPECT_EQ(of([&] { covered = 16; }), "-a+b");
  // Uncovered, b is stopped but not complete, so the stack waits for it before a goes on.
  EXPECT_EQ(of([&] { covered = 12; }), "-b");
  EXPECT_EQ(update(stack), "");
  b->completed = true;
  EXPECT_EQ(update(stack), "+aa");
  stack.Stop();
  // A stopped stack does not react, but the next start sees the 16 and puts b on top of a at once.
  EXPECT_EQ(of([&] { covered = 16; }), "");
  EXPECT_EQ(start(stack), "+a-a+b");
}
}  // namespace
