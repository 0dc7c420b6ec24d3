// How long a search may take. Each is made for one search.
#pragma once
#include <cstdint>
#include "Engine/Tasks/Task.h"

namespace Quarnel::GameServer {
class TimeLimitedPredicateCache {
 public:
  explicit TimeLimitedPredicateCache(int limitMillis);  // from now on
  bool Test() const;                                    // the time is over

 private:
  std::int64_t _expiredAtTicks;
};

// At most `attemptLimit` slices of `frameTimeBudgetMillis`, one a frame. A limit of 0 or less is none.
class TimeLimitedContinuationTaskCache {
 public:
  TimeLimitedContinuationTaskCache(int frameTimeBudgetMillis, int attemptLimit);
  // Nothing: the time is over. A task: wait for it, the next slice begins then. An empty one: go on.
  std::optional<eng::Task<>> TryContinue();
  int Attempt() const { return _attempt; }  // the number of the slice, from 1
  std::int64_t TotalMillis() const;         // without the waits

 private:
  const std::int64_t _frameTimeBudgetTicks;
  const int _attemptLimit;
  std::int64_t _lastTicks = 0;                           // the start of the slice
  std::int64_t _ticksPassedTotal = 0, _ticksPassed = 0;  // in earlier slices, and in this one
  int _attempt = 0;
  bool _starts = true;  // a slice, with the next question
};
}  // namespace Quarnel::GameServer
