/*
 * Limits a search by the engine's clock, either with one deadline or with slices spread over
 * frames. The sliced one is asked again before each piece of work; its first slice starts at the
 * first question, not at construction, so idle time before it costs nothing.
 */
#include "GameServer.Ai.Core/TimeLimits.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::GameServer {
static constexpr int kTicksPerMillisecond = 10000;
static std::int64_t now() { return eng::Context::current().clock.ticks(); }

TimeLimitedPredicateCache::TimeLimitedPredicateCache(int limitMillis)
    : _expiredAtTicks(now() + std::int64_t(limitMillis) * kTicksPerMillisecond) {}
bool TimeLimitedPredicateCache::Test() const { return now() >= _expiredAtTicks; }

TimeLimitedContinuationTaskCache::TimeLimitedContinuationTaskCache(int frameTimeBudgetMillis, int attemptLimit)
    : _frameTimeBudgetTicks(std::int64_t(frameTimeBudgetMillis) * kTicksPerMillisecond), _attemptLimit(attemptLimit) {}

std::optional<eng::Task<>> TimeLimitedContinuationTaskCache::TryContinue() {
  if (std::exchange(_starts, false)) {
    ++_attempt;
    _lastTicks = now();
    return eng::Task<>();
  }
  _ticksPassed = now() - _lastTicks;
  if (_ticksPassed < _frameTimeBudgetTicks)
    return eng::Task<>();
  // Zeroes the slice as it joins the total, because `TotalMillis` adds both and would count it
  // twice during the wait.
  _ticksPassedTotal += std::exchange(_ticksPassed, 0);
  if (_attemptLimit > 0 && _attempt >= _attemptLimit)
    return std::nullopt;
  _starts = true;
  return eng::nextFrame();
}
std::int64_t TimeLimitedContinuationTaskCache::TotalMillis() const {
  return (_ticksPassedTotal + _ticksPassed) / kTicksPerMillisecond;
}
}  // namespace Quarnel::GameServer
