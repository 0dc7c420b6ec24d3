#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Menu {
using Status = GooglePlayGames::Status;

eng::Task<Status> GooglePlayGames::AuthenticateAsync(bool) { co_return Status::NotAvailable; }
eng::Task<Api::Text> GooglePlayGames::RequestServerAuthCodeAsync() { co_return Api::Text(); }

static eng::Task<Status> SignInAsync(bool mayAskThePlayer) {
  constexpr const char* kNames[] = {"Success", "InternalError", "Canceled", "NotAvailable"};
  const Status status = co_await eng::the<GooglePlayGames>().AuthenticateAsync(mayAskThePlayer);
  eng::logInfo("signInStatus: {}", kNames[static_cast<int>(status)]);
  co_return status;
}
eng::Task<std::string> SignInByGooglePlayGames::GetAuthCodeAsync() {
  eng::logInfo("GetAuthCodeAsync.SignInAsync");
  eng::logInfo("Google Play Games: signing in without a question");
  if (co_await SignInAsync(false) != Status::Success) {
    eng::logInfo("Google Play Games: signing in, with questions to the player");
    const Status status = co_await SignInAsync(true);
    if (status == Status::Canceled)
      throw eng::Cancelled();
    if (status == Status::InternalError)
      throw std::runtime_error("InternalError");
  }
  // Other refusals may still end in a code.
  eng::logInfo("Google Play Games: asking for a code");  // which is never logged
  const Api::Text code = co_await eng::the<GooglePlayGames>().RequestServerAuthCodeAsync();
  co_return code ? *code : throw std::runtime_error("Receive token failed");
}
}  // namespace Quarnel::Menu
