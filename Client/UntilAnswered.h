// Requests whose answers may get lost.
#pragma once
#include <functional>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Client {
// Asks again and again, ever more slowly. A refusal is an answer too: this fails with it. `fails` hears of each attempt
// in vain.
eng::Task<> UntilAnswered(std::function<eng::Task<>()> ask, std::function<void(std::exception_ptr)> fails = {});

// The same, but a refusal is a good end as well.
eng::Task<> UntilSettled(std::function<eng::Task<>()> ask);

// For a command: when an answer was lost, a refusal means that the first attempt was heard.
eng::Task<> UntilHeard(std::function<eng::Task<>()> command);

// For a command that would work twice if it were sent twice. `readAnew` reads what it changes, however it has ended.
// When its answer was lost, it has succeeded if that data `shows` it, also some seconds later; otherwise this fails as
// the command did.
eng::Task<> SendOnceAsync(eng::Task<> command, std::function<eng::Task<>()> readAnew, std::function<bool()> shows);

// For a request that has failed: when its answer was lost, it has succeeded all the same if the data `shows` it within
// so many seconds. Otherwise this fails as the request did.
eng::Task<> FailUnlessShownAsync(std::exception_ptr failure, double seconds, std::function<eng::Task<>()> readAnew,
                                 std::function<bool()> shows);

// Reads anew, ever more slowly, until the data `shows` what is awaited. False when it does not within so many seconds.
eng::Task<bool> ShowsWithinAsync(double seconds, std::function<eng::Task<>()> readAnew, std::function<bool()> shows);

template <class T>
eng::Task<> WithoutResult(eng::Task<T> request) {
  co_await std::move(request);
}

// Sends it at once. An error that keeps it from being sent is a failure of the task as well.
eng::Task<> SendAsync(std::function<eng::Task<>()> command);

// None when the request has succeeded.
eng::Task<std::exception_ptr> FailureOf(eng::Task<> request);

// This failure is an answer: the same request would fail again.
bool IsAnswer(const std::exception_ptr& failure);

// The request of this failure has gone out, and the backend may have done what it was asked for: nothing came back, or
// only that something has gone wrong there.
bool IsAnswerLost(const std::exception_ptr& failure);
}  // namespace Quarnel::Client
