// Waits for time and frames. `co_await delay(0.5);`
//
// The engine steps one Waits, which tests may do as well. A wait for time or for the next frame never ends in the frame
// in which it begins, also when that is while the network is read.
#pragma once
#include <vector>
#include "Engine/Tasks/Task.h"

namespace eng {
Task<> nextFrame();                // until the tasks' turn in the next frame
Task<> networkRead();              // until the network was read: in this frame, if that is under way, else in the next
Task<> endOfFrame();               // until everything of this frame is done but its destructions
Task<> delay(double seconds);      // of the game's time; the next frame, if there is nothing to wait for
Task<> realDelay(double seconds);  // of real time

// Waits for a task, but not longer than so many seconds of real time: then the task is cancelled, and the outcome is
// empty. `if (!co_await within(10, until([this] { return ready(); })))`; a task without a value gives a bool.
template <class T>
Task<std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>> within(double seconds, Task<T> task) {
  bool late = false;
  Latest limit;
  limit = [](double seconds, Task<T> task, bool& late) -> Task<> {
    co_await realDelay(seconds);
    late = true;
    task.cancel();
  }(seconds, task, late);
  try {
    if constexpr (std::is_void_v<T>) {
      co_await task;
      co_return true;
    } else {
      co_return co_await task;
    }
  } catch (const Cancelled&) {
    task.cancel();
    if (!late)
      throw;
  }
  co_return {};
}

class Waits {
 public:
  Waits() = default;
  ~Waits();  // cancels those who still wait

  void runEarly();  // each of them once a frame, in this order
  void run();
  void runEndOfFrame();

 private:
  friend Task<> nextFrame();
  friend Task<> networkRead();
  friend Task<> endOfFrame();
  friend Task<> delay(double);
  friend Task<> realDelay(double);
  struct Wait {
    std::uint64_t begun;  // in which frame
    Completion<void> done;
  };
  using Turn = std::vector<Wait>;
  struct Timer {
    double at;
    std::uint64_t order;  // equal times end in the order in which they began
    Completion<void> done;
    static bool later(const Timer& a, const Timer& b) { return a.at != b.at ? a.at > b.at : a.order > b.order; }
  };
  using Timers = std::vector<Timer>;  // a heap with the next one in front
  static Task<> add(Turn& turn);
  Task<> add(Timers& timers, double now, double seconds);
  void finish(Turn& turn, std::uint64_t before = ~std::uint64_t{});  // those that began in earlier frames
  static void finish(Timers& timers, double now);
  Turn early_, frame_, end_;
  Turn spare_;  // memory for the next one
  Timers game_, real_;
  std::uint64_t count_ = 0;
};
}  // namespace eng
