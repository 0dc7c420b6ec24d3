// The pauses between attempts to reach a server, each twice as long as the one before: one that is ill isn't kept down
// by those who need it.
//
//   for (GrowingPause pause; !co_await TryAsync(); co_await pause()) {}
#pragma once
#include <algorithm>
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Common {
class GrowingPause {
 public:
  eng::Task<> operator()() {
    constexpr double longest = 20;  // seconds
    return eng::realDelay(std::exchange(_seconds, std::min(2 * _seconds, longest)));
  }

 private:
  double _seconds = 2;
};
}  // namespace Quarnel::Common
