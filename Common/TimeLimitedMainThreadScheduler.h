// Work that may not all run in one frame, such as decoding pictures. It runs in its order, at least one piece a frame,
// until the time for this frame is over.
//
//   const int sum = co_await TimeLimitedMainThreadScheduler::Instance().RunAsync([=] { return slowSum(numbers); });
//
// Other work in pieces, such as that of the bots, shares the time by asking `IsExpired` between two of them.
#pragma once
#include <chrono>
#include <deque>
#include <memory>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Common {
class TimeLimitedMainThreadScheduler {
 public:
  static TimeLimitedMainThreadScheduler& Instance() { return eng::the<TimeLimitedMainThreadScheduler>(); }

  // When nothing waits, the work is done before this returns. A task that is cancelled ends when its turn comes,
  // without the work.
  template <class F>
  eng::Task<std::invoke_result_t<F&>> RunAsync(F work) {
    auto item = std::make_unique<Work<F>>(std::move(work));
    auto task = item->done.task();
    _queue.push_back(std::move(item));
    if (!std::exchange(_asyncProcessRunning, true))
      _process = Process();
    return task;
  }

  bool IsExpired();            // the first one who asks in a frame opens its time
  eng::Task<> GetYieldTask();  // ends in the next frame when the time is over, else at once
  void ResetTimeBudget() { _expireAtTicks = Now() + TimeLimitPerFrame.count(); }

  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  Ticks TimeLimitPerFrame = std::chrono::milliseconds(10);

 private:
  struct Item {
    virtual ~Item() = default;
    virtual bool IsCancelled() const = 0;  // dropping it then ends its task
    virtual void Run() = 0;
  };
  template <class F, class T = std::invoke_result_t<F&>>
  struct Work final : Item {
    F work;
    eng::Completion<T> done{true};
    explicit Work(F w) : work(std::move(w)) {}
    bool IsCancelled() const override { return done.task().state()->cancelled; }
    void Run() override {
      try {
        if constexpr (std::is_void_v<T>) {
          work();
          done.set();
        } else {
          done.set(work());
        }
      } catch (...) {
        done.fail(std::current_exception());
      }
    }
  };
  static std::int64_t Now() { return eng::Context::current().clock.ticks(); }
  eng::Task<> Process();
  void RunPass();
  std::deque<std::unique_ptr<Item>> _queue;
  std::int64_t _expireAtTicks = 0;
  std::uint64_t _latestFrame = ~std::uint64_t();
  bool _asyncProcessRunning = false;
  eng::Latest _process;
};
}  // namespace Quarnel::Common
