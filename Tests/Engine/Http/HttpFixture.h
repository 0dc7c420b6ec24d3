// An Http without a frame loop: `outcome` updates it until a task has ended, and tells how.
#pragma once
#include <gtest/gtest.h>
#include "Engine/Http/Http.h"

namespace eng {
class HttpFixture : public testing::Test {
 protected:
  template <class Done>
  void updateUntil(Http& http, Done done) {
    // Asked before waiting, so a task that has already ended needs no further traffic.
    while (!done()) {
      ASSERT_TRUE(http.wait(20)) << "nothing more arrives";
      http.update();
    }
  }
  // Hands on what the task ended with: its value, or its failure thrown again in the test. The
  // failure is looked at first, because the value exists only without one.
  template <class T>
  T result(Http& http, Task<T> task) {
    updateUntil(http, [&] { return !task.running(); });
    task.state()->seen = true;
    if (task.state()->failure)
      std::rethrow_exception(task.state()->failure);
    if constexpr (!std::is_void_v<T>)
      return task.state()->value.value();
  }
  std::string outcome(Http& http, Task<HttpReply> task) {
    try {
      const HttpReply reply = result(http, std::move(task));
      return std::to_string(reply.status) + " " + reply.body;
    } catch (const HttpError& e) {
      return "HttpError " + std::to_string(e.status);
    } catch (const std::invalid_argument& e) {
      return "refused";
    } catch (const Cancelled&) {
      return "cancelled";
    }
  }
  Context context;
  // Declared after context, so it is left before the context is destroyed.
  Context::Scope scope{context};
};
}  // namespace eng
