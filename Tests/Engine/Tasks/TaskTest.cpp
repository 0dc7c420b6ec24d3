/*
 * Checks how tasks are cancelled, wait for values and outlive their callers. There is no clock: a
 * test decides with a Completion or a Property when a wait ends, and the routine goes on within
 * that call. Routines take what they need as parameters, since these live as long as the routine,
 * while the captures of a lambda go with the lambda.
 */
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include "Engine/Reactive/Reactive.h"
#include "Engine/Tasks/Task.h"

using namespace eng;
using Seen = std::vector<std::string>;

namespace {
struct Note {  // tells when a routine's locals go
  Seen& seen;
  std::string text;
  ~Note() { seen.push_back(text); }
};
// Puts a second routine between the waiting one and the task, so that cancelling has to pass
// through it.
Task<int> twice(Task<int> task) { co_return 2 * co_await std::move(task); }

TEST(Task, CancellingReachesWhatItWaitsForUnlessOthersHoldIt) {
  Seen seen;
  Completion<int> alone, shared;
  // This second holder is what keeps the shared task running when its waiting routine is
  // cancelled.
  Task<int> held = shared.task();
  auto wait = [](Task<int> task, Seen& seen, std::string name) -> Task<> {
    Note note{seen, name};
    co_await twice(std::move(task));
    seen.push_back("never");
  };
  Latest a, b;
  a = wait(alone.task(), seen, "alone");
  b = wait(held, seen, "shared");
  a.cancel();
  b.cancel();
  EXPECT_EQ(seen, (Seen{"alone", "shared"}));
  EXPECT_FALSE(alone.task().running());
  EXPECT_TRUE(held.running());
}
TEST(Task, ARoutineThatCancelsItselfEndsAtItsNextWait) {
  Latest latest;
  int steps = 0;
  Completion<int> go;
  latest = [](Latest& latest, int& steps, Task<int> go) -> Task<> {
    co_await go;
    // Cancelling doesn't interrupt the running code: the next line still counts, and the wait
    // after it ends the routine before the second count.
    latest.cancel();
    ++steps;
    co_await Completion<int>().task();
    ++steps;
  }(latest, steps, go.task());
  go.set(1);
  EXPECT_EQ(steps, 1);
}
TEST(Task, UntilWaitsForAnExpression) {
  Property<int> a = 1, b = 1;
  // Waits until the result counts as true and gives that result: 4 + 1 is not above 5, 4 + 3 gives
  // 7.
  Task<int> sum = until([&] { return a() + b() > 5 ? a() + b() : 0; });
  a = 4;
  EXPECT_TRUE(sum.running());
  b = 3;
  EXPECT_FALSE(sum.running());
  EXPECT_EQ(sum.state()->value, 7);
  Latest cancelled;
  cancelled = [](Property<int>& a) -> Task<> { co_await until([&] { return a() == 9; }); }(a);
  cancelled.cancel();
  // The cancelled wait must have let go of the property, or this would wake a routine that is
  // gone.
  a = 9;
}
TEST(Task, ADisplayDoesNotDependOnWhatItsTasksRead) {
  Property<int> shown = 1, readByTask = 1;
  Subscriptions subs;
  int runs = 0;
  subs.show([&] {
    ++runs;
    shown();
    // The routine runs inside the display's function, so its reading must be kept apart from the
    // display's own. shown is read before and after it, as the display's tracking has to come
    // back.
    [](Property<int>& p) -> Task<> {
      p();
      co_return;
    }(readByTask)
                                .forget();
    shown();
  });
  readByTask = 2;
  EXPECT_EQ(runs, 1);
  shown = 2;
  EXPECT_EQ(runs, 2);
}
TEST(Task, AHandlerMayWaitAndOutlivesItsSubscription) {
  Stream<std::string> stream;
  Completion<int> reply;
  Subscriptions subs;
  std::string seen;
  // The strings of 40 characters are too long for the usual small buffer inside a string, so
  // reading them after they were freed would show up.
  subs.on(stream, [&, captured = std::string(40, 'c')](const std::string& value) -> Task<> {
    co_await reply.task();
    seen = captured + value;
  });
  Task<std::string> awaited = next(stream);
  stream(std::string(40, 'v'));
  // Takes the handler away while its routine waits; the captures have to live until the routine
  // has ended.
  subs.clear();
  reply.set(1);
  EXPECT_EQ(seen, std::string(40, 'c') + std::string(40, 'v'));
  EXPECT_EQ(awaited.state()->value, std::string(40, 'v'));
}
TEST(Task, NobodyHearsOfARequestThatWasGivenUp) {
  Context context;
  const Context::Scope scope(context);
  std::vector<std::string> log;
  context.log.target = [&](LogLevel, const std::string& line) { log.push_back(line); };
  auto reply = std::make_unique<Completion<int>>(true);  // a request that can't be called back
  const auto ask = [](Task<int> reply) -> Task<> { co_await std::move(reply); };
  {
    Latest latest;
    // The slot ends with the block and gives up the wait, so the error that comes afterwards has
    // no one to go to and must not be logged as unhandled either.
    latest = ask(reply->task());
  }
  reply->fail(std::make_exception_ptr(std::runtime_error("refused")));
  reply.reset();
  EXPECT_EQ(log, std::vector<std::string>());
}
TEST(Task, AMillionWaitsNeitherOverflowNorLeak) {
  Completion<int> done;
  done.set(1);
  auto task = [](Task<int> done) -> Task<int> {
    int sum = 0;
    // The awaited task is done already, so each round goes on at once. If every resumption took
    // some stack, a million would overflow it.
    for (int i = 0; i < 1'000'000; ++i)
      sum += co_await twice(done);
    co_return sum;
  }(done.task());
  EXPECT_EQ(task.state()->value, 2'000'000);
}
}  // namespace
