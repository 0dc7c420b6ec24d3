// Pauses between attempts to reach the backend, each twice as long as the one before: one that is ill isn't kept down
// by those who need it.
//
//   for (GrowingPause pause(2, 30); !co_await TryAsync();)
//     co_await pause();
#pragma once
#include <algorithm>
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
class GrowingPause {
 public:
  GrowingPause(double first, double longest) : _next(first), _longest(longest) {}  // seconds
  eng::Task<> operator()() { return eng::realDelay(std::exchange(_next, std::min(2 * _next, _longest))); }

 private:
  double _next;
  const double _longest;
};
}  // namespace Quarnel::Client
