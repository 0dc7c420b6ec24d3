#include "Client/UntilAnswered.h"
#include "Api/Client/ApiResponse.h"
#include "Common/GrowingPause.h"
#include "Engine/Data/Json.h"
#include "Engine/Http/Http.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
bool IsAnswer(const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const Api::ApiException& e) {
    return e.IsRefusal();
  } catch (const eng::NoneError&) {  // a reply without what was asked for
    return false;
  } catch (const std::logic_error&) {  // of this program: the next attempt would go wrong as well
    return true;
  } catch (...) {
    return false;
  }
}
eng::Task<> UntilAnswered(std::function<eng::Task<>()> ask, std::function<void(std::exception_ptr)> fails) {
  for (Common::GrowingPause pause;; co_await pause()) {
    std::exception_ptr failure;
    try {
      co_return co_await ask();
    } catch (const std::exception&) {
      failure = std::current_exception();
    }
    if (IsAnswer(failure))
      std::rethrow_exception(failure);
    if (fails)
      fails(failure);
  }
}
eng::Task<> UntilSettled(std::function<eng::Task<>()> ask) { co_await FailureOf(UntilAnswered(std::move(ask))); }
eng::Task<> UntilHeard(std::function<eng::Task<>()> command) {
  const auto isLost = std::make_shared<bool>(false);
  try {
    co_await UntilAnswered(std::move(command),
                           [isLost](const std::exception_ptr& failure) { *isLost |= IsAnswerLost(failure); });
  } catch (const Api::ApiException&) {
    if (!*isLost)
      throw;
  }
}
static double RealTime() { return eng::Context::current().clock.realTime; }
eng::Task<> SendOnceAsync(eng::Task<> command, std::function<eng::Task<>()> readAnew, std::function<bool()> shows) {
  constexpr double kMayTake = 5;  // seconds, though its answer is lost
  const std::exception_ptr failure = co_await FailureOf(std::move(command));
  const double end = RealTime() + kMayTake;
  co_await readAnew();
  if (failure)
    co_await FailUnlessShownAsync(failure, end - RealTime(), readAnew, shows);
}
eng::Task<> FailUnlessShownAsync(std::exception_ptr failure, double seconds, std::function<eng::Task<>()> readAnew,
                                 std::function<bool()> shows) {
  if (!IsAnswerLost(failure) || !co_await ShowsWithinAsync(seconds, readAnew, shows))
    std::rethrow_exception(failure);
}
eng::Task<bool> ShowsWithinAsync(double seconds, std::function<eng::Task<>()> readAnew, std::function<bool()> shows) {
  const double end = RealTime() + seconds;
  for (double pause = 1; !shows(); pause *= 2) {
    if (RealTime() >= end)
      co_return false;
    co_await eng::realDelay(std::min(pause, end - RealTime()));
    co_await readAnew();
  }
  co_return true;
}
eng::Task<> SendAsync(std::function<eng::Task<>()> command) { co_await command(); }
eng::Task<std::exception_ptr> FailureOf(eng::Task<> request) {
  try {
    co_await std::move(request);
  } catch (const std::exception&) {
    co_return std::current_exception();
  }
  co_return nullptr;
}
bool IsAnswerLost(const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const Api::ApiException& e) {
    return e.ErrorCode >= 500;
  } catch (const eng::HttpError& e) {
    return !e.unsent;
  } catch (const eng::JsonError&) {
    return true;
  } catch (const eng::NoneError&) {
    return true;
  } catch (...) {
    return false;
  }
}
}  // namespace Quarnel::Client
