/*
 * Runs queued work in slices: Process makes one pass a frame, and RunPass goes on until the queue
 * is empty or IsExpired ends it.
 */
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Common {
eng::Task<> TimeLimitedMainThreadScheduler::Process() {
  struct AtEnd {
    bool& running;
    ~AtEnd() { running = false; }
  } atEnd{_asyncProcessRunning};
  while (!_queue.empty()) {
    // Marks the frame as seen; otherwise IsExpired would take it for a new one and open the budget
    // again.
    _latestFrame = eng::Context::current().clock.frame;
    ResetTimeBudget();
    RunPass();
    co_await eng::nextFrame();
  }
}
void TimeLimitedMainThreadScheduler::RunPass() {
  for (bool first = true; !_queue.empty();) {
    const bool cancelled = _queue.front()->IsCancelled();
    // The first live item skips the time check, so a budget that others have used up can't stall
    // the queue.
    if (!cancelled && !std::exchange(first, false) && IsExpired())
      return;
    const auto item = std::move(_queue.front());
    _queue.pop_front();
    if (!cancelled)
      item->Run();
  }
}
bool TimeLimitedMainThreadScheduler::IsExpired() {
  const std::uint64_t frame = eng::Context::current().clock.frame;
  if (std::exchange(_latestFrame, frame) == frame)
    return Now() >= _expireAtTicks;
  ResetTimeBudget();
  return false;
}
eng::Task<> TimeLimitedMainThreadScheduler::GetYieldTask() {
  if (IsExpired())
    co_await eng::nextFrame();
}
}  // namespace Quarnel::Common
