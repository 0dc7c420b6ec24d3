// Values that are put now and taken later, in their order, by one reader. It has no limit.
//
//   while (const std::optional<Event> event = co_await queue->take())
#pragma once
#include <deque>
#include <optional>
#include "Engine/Tasks/Task.h"

namespace eng {
template <class T>
class Queue {
 public:
  void put(T value) {  // a reader who waits goes on inside this call
    if (auto reader = std::exchange(reader_, {}); reader && reader->task().running())
      reader->set(std::optional<T>(std::move(value)));
    else if (!ended_)
      values_.push_back(std::move(value));
  }
  // Values that were put before can still be taken. Then `take` gives nothing, or fails if there is a failure.
  void end(std::exception_ptr failure = {}) {
    if (std::exchange(ended_, true))
      return;
    failure_ = std::move(failure);
    if (auto reader = std::exchange(reader_, {}))
      finish(*reader);
  }
  bool ended() const { return ended_; }

  Task<std::optional<T>> take() {
    Completion<std::optional<T>> next;
    Task<std::optional<T>> task = next.task();
    if (!values_.empty()) {
      next.set(std::optional<T>(std::move(values_.front())));
      values_.pop_front();
    } else if (ended_) {
      finish(next);
    } else {
      reader_ = std::move(next);
    }
    return task;
  }

 private:
  void finish(const Completion<std::optional<T>>& reader) const {
    failure_ ? reader.fail(failure_) : reader.set(std::optional<T>());
  }
  std::deque<T> values_;
  std::optional<Completion<std::optional<T>>> reader_;
  std::exception_ptr failure_;
  bool ended_ = false;
};
}  // namespace eng
