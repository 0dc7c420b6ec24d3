// Sign in with Apple. No screen offers it yet: their buttons for it stay hidden.
#pragma once
#include "Api/Records/SignIn.h"
#include "Engine/Reactive/Reactive.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Menu {
struct AppleCredential {
  bool IsAppleId = true;  // else nothing of it serves here
  std::string User;       // Apple's id of the player
  Api::Text Email, Nickname, AuthorizationCode, IdentityToken;
};
struct AppleError : std::runtime_error {  // its text is Apple's
  enum { Canceled = 1001 };
  AppleError(int code, std::string name, const std::string& text)
      : std::runtime_error(text), Code(code), Name(std::move(name)) {}
  int Code;
  std::string Name;  // of the kind of failure
};

// The calls of the system's own service. As it stands there is none; a port to a system that has one provides it.
class SignInWithApple {
 public:
  SignInWithApple() = default;
  SignInWithApple(const SignInWithApple&) = delete;
  virtual ~SignInWithApple() = default;
  // Asks for name and e-mail too. Its failures are AppleErrors.
  virtual eng::Task<AppleCredential> LoginWithAppleIdAsync();
  virtual eng::Task<AppleCredential> QuickLoginAsync();  // for a player who has done so before
  eng::Stream<std::string> revoked;                      // the player has taken his leave back
};

class SignInWithAppleManager {
 public:
  static constexpr const char* AppleUserIdKey = "AppleUserId";  // the preference with the last one's id
  static SignInWithAppleManager& Instance() { return eng::the<SignInWithAppleManager>(); }
  SignInWithAppleManager();

  eng::Task<AppleCredential> AuthAsync();
  eng::Task<AppleCredential> QuickLoginAsync();
  eng::Task<Api::AppleAuthRequest> GetRequestAsync();  // the backend takes it as proof of the player's identity

 private:
  eng::Subscriptions _subscriptions;
};
}  // namespace Quarnel::Menu
