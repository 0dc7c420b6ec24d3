/*
 * Checks when and where the outcome of work handed to beside reaches the coroutine that awaits it.
 * Each test attaches hear to a task, and hear appends a word for the outcome to heard, so the
 * string shows the order in which the coroutines went on. With threads set, outcomes come in
 * through finish or deliver, and hear checks that it goes on on the thread it began on.
 */
#include <gtest/gtest.h>
#include <future>
#include "Engine/Tasks/Workers.h"

using namespace eng;

namespace {
struct WorkersTest : testing::Test {
  Context context;
  Context::Scope scope{context};
  Workers& workers = the<Workers>();
  std::string heard;
  template <class T>
  Task<> hear(Task<T> work, std::string name) {
    const auto here = std::this_thread::get_id();
    try {
      co_await std::move(work);
      heard += name + " ";
    } catch (const std::runtime_error& e) {
      heard += e.what();
    } catch (const Cancelled&) {
      heard += "cancelled ";
    }
    EXPECT_EQ(std::this_thread::get_id(), here);
  }
};

TEST_F(WorkersTest, WithoutThreadsTheWorkIsDoneInsideTheCall) {
  const auto task = beside([] { return std::this_thread::get_id(); });
  ASSERT_FALSE(task.running());
  EXPECT_EQ(task.state()->value, std::this_thread::get_id());
}
TEST_F(WorkersTest, OutcomesArriveWhenTheEngineAsksForThem) {
  workers.threads = 2;
  std::promise<void> gate;
  const auto slow = beside([opened = gate.get_future().share()] { opened.wait(); });
  hear(slow, "slow").forget();
  hear(beside([] { return 1; }), "first").forget();
  const auto bad = beside([]() -> int { throw std::runtime_error("failed "); });
  hear(bad, "").forget();
  workers.finish(bad);
  EXPECT_EQ(heard, "failed ");  // nobody else goes on in the middle of this
  workers.deliver();
  EXPECT_EQ(heard, "failed first ");
  const auto dropped = hear(beside([] { return 1; }), "dropped");
  dropped.cancel();
  // The work can end now, but slow counts as running until finish takes in its outcome.
  gate.set_value();
  EXPECT_TRUE(slow.running());
  workers.finish(slow);
  EXPECT_EQ(heard, "failed first cancelled slow ");
  workers.finish(Completion<int>(true).task());  // nobody works on it: no wait without end
}
TEST_F(WorkersTest, AnEngineMayEndWhileWorkIsLeft) {
  {
    Context other;
    Context::Scope inside(other);
    the<Workers>().threads = 1;
    for (int i = 0; i < 20; ++i)
      hear(beside([] { return 1; }), "").forget();
  }
  // Work that succeeded would add one space, so 20 times 10 characters means that all 20 were
  // cancelled.
  EXPECT_EQ(heard.size(), 20 * std::string("cancelled ").size());
}
}  // namespace
