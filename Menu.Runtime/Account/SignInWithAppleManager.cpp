#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Engine/Application/Preferences.h"

namespace Quarnel::Menu {
eng::Task<AppleCredential> SignInWithApple::LoginWithAppleIdAsync() {
  throw std::runtime_error("Current platform not supported");
  co_return AppleCredential();
}
eng::Task<AppleCredential> SignInWithApple::QuickLoginAsync() { return SignInWithApple::LoginWithAppleIdAsync(); }

SignInWithAppleManager::SignInWithAppleManager() {
  _subscriptions.on(eng::the<SignInWithApple>().revoked, [](const std::string& text) {
    eng::logInfo("Received revoked callback {}", text);
    eng::the<eng::Preferences>().remove(AppleUserIdKey);
  });
}
static eng::Task<AppleCredential> Remembered(eng::Task<AppleCredential> login, const char* problem) {
  try {
    const AppleCredential credential = co_await std::move(login);
    if (credential.IsAppleId)
      eng::the<eng::Preferences>().setString(SignInWithAppleManager::AppleUserIdKey, credential.User);
    co_return credential;
  } catch (const AppleError& error) {
    if (error.Code == AppleError::Canceled)
      throw eng::Cancelled();
    throw std::runtime_error(fmt::format("{} {} {}", problem, error.Name, error.what()));
  }
}
eng::Task<AppleCredential> SignInWithAppleManager::AuthAsync() {
  return Remembered(eng::the<SignInWithApple>().LoginWithAppleIdAsync(), "Sign in with Apple Failed");
}
eng::Task<AppleCredential> SignInWithAppleManager::QuickLoginAsync() {
  return Remembered(eng::the<SignInWithApple>().QuickLoginAsync(), "Quick Login Failed");
}
eng::Task<Api::AppleAuthRequest> SignInWithAppleManager::GetRequestAsync() {
  const AppleCredential credential = co_await AuthAsync();
  if (!credential.IsAppleId)
    co_return Api::AppleAuthRequest();
  co_return Api::AppleAuthRequest{.AuthorizationCode = credential.AuthorizationCode,
                                  .FullName = credential.Nickname,
                                  .Email = credential.Email,
                                  .IdentityToken = credential.IdentityToken};
}
}  // namespace Quarnel::Menu
