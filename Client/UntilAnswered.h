// Asks the backend again and again until it has answered. The pauses grow: one that is ill isn't kept down by those who
// need it.
#pragma once
#include <functional>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Client {
class GrowingPause {  // each time twice as long as the time before
 public:
  eng::Task<> operator()();

 private:
  double _seconds = 2;
};

// A refusal is an answer too: this fails with it. `fails` hears of each attempt in vain.
eng::Task<> UntilAnswered(std::function<eng::Task<>()> ask, std::function<void(std::exception_ptr)> fails = {});

// The request of this failure has gone out, and the backend may have done what it was asked for.
bool IsAnswerLost(const std::exception_ptr& failure);
}  // namespace Quarnel::Client
