/*
 * Checks that a queue gives its values in order and then its end or error. The reader is a
 * coroutine that put() resumes before it returns, so no clock is needed.
 */
#include <gtest/gtest.h>
#include "Engine/Tasks/Queue.h"

using namespace eng;

namespace {
TEST(Queue, ValuesComeInTheirOrderThenTheEnd) {
  std::string seen;
  Queue<int> queue;
  queue.put(1);
  queue.put(2);
  const auto reading = [](Queue<int>& queue, std::string& seen) -> Task<> {
    try {
      while (const auto value = co_await queue.take())
        seen += std::to_string(*value);
    } catch (const std::runtime_error& e) {
      seen += e.what();
    }
  }(queue, seen);
  EXPECT_EQ(seen, "12");
  queue.put(3);
  EXPECT_EQ(seen, "123");
  queue.end(std::make_exception_ptr(std::runtime_error(" broken")));
  // What is put after the end is dropped.
  queue.put(4);
  EXPECT_EQ(seen, "123 broken");
  EXPECT_FALSE(reading.running());
}
TEST(Queue, ACancelledReaderLosesNothing) {
  Queue<int> queue;
  // The cancelled take() must not swallow the 1 that comes next.
  queue.take().cancel();
  queue.put(1);
  queue.end();
  EXPECT_EQ(*queue.take().state()->value, std::optional(1));
  // The inner optional is empty: the queue has ended.
  EXPECT_EQ(*queue.take().state()->value, std::optional<int>());
}
}  // namespace
