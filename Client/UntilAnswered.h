// Requests whose answers may get lost.
#pragma once
#include <functional>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Client {
// Asks again and again, ever more slowly. A refusal is an answer too: this fails with it. `fails` hears of each attempt
// in vain.
eng::Task<> UntilAnswered(std::function<eng::Task<>()> ask, std::function<void(std::exception_ptr)> fails = {});

// For a command: when an answer was lost, a refusal means that the first attempt was heard.
eng::Task<> UntilHeard(std::function<eng::Task<>()> command);

// Ends well in any case.
eng::Task<> OverlookRefusal(eng::Task<> request);

// This failure is an answer: the same request would fail again.
bool IsAnswer(const std::exception_ptr& failure);

// The request of this failure has gone out, and the backend may have done what it was asked for.
bool IsAnswerLost(const std::exception_ptr& failure);
}  // namespace Quarnel::Client
