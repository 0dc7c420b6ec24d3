#include "Client/UntilAnswered.h"
#include "Api/Client/ApiResponse.h"
#include "Common/GrowingPause.h"
#include "Engine/Data/Json.h"
#include "Engine/Http/Http.h"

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
eng::Task<> OverlookRefusal(eng::Task<> request) {
  try {
    co_await std::move(request);
  } catch (const std::exception&) {
  }
}
bool IsAnswerLost(const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const Api::ApiException& e) {
    return e.ErrorCode == 502 || e.ErrorCode == 504;  // a gateway has lost it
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
