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
  if (co_await SignInAsync(false) != Status::Success) {
    const Status status = co_await SignInAsync(true);
    if (status == Status::Canceled)
      throw eng::Cancelled();
    if (status == Status::InternalError)
      throw std::runtime_error("InternalError");
  }
  // Other refusals may still end in a code.
  const Api::Text code = co_await eng::the<GooglePlayGames>().RequestServerAuthCodeAsync();
  co_return code ? *code : throw std::runtime_error("Receive token failed");
}
}  // namespace Quarnel::Menu
