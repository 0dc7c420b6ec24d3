#pragma once
#include <set>
#include "Api/Records/SignIn.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// Signing in, and what the player may change about themselves. All ways lead to the one player, whatever is entered;
// only the password "wrong" is wrong.
class Accounts {
 public:
  explicit Accounts(Player& player) : player_(player) {}

  bool Knows(const std::string& authorization) const;   // the header's value
  void LogOut(LogoutCause cause, std::string message);  // by the backend; the tokens end

  AccessRefreshToken UserSignIn(SignInByEmailCommand command, Optional<ClientType>);
  AccessRefreshToken AuthOverDeviceId(DeviceIdAuthRequest, Optional<ClientType>) { return NewTokens(); }
  AccessRefreshToken AuthOverGpgAuthCode(std::string, Optional<ClientType>) { return NewTokens(); }
  AccessRefreshToken AuthOverSignInWithApple(AppleAuthRequest, Optional<ClientType>) { return NewTokens(); }
  AccessRefreshToken AcceptAuthCode(std::string code, Optional<ClientType>);
  AccessRefreshToken RefreshToken(TokenRefreshCommand command, Optional<ClientType>);
  GenerateAuthCodeResponse GenerateAuthCodeByUser(LoginCommand command);

  void AddEmailAuth(AddEmailPasswordAuthRequest request);
  void AddGpgAuth(std::string) { AddMethod("gpg"); }
  void AddSignInWithAppleAuth(AppleAuthRequest) { AddMethod("apple"); }

  UserDto ProfileGet() { return player_.account; }
  void ProfileChangeRegion(std::string region);
  void UserChangePassword(UserChangePasswordCommand command);

 private:
  AccessRefreshToken NewTokens();
  void AddMethod(const std::string& method);
  bool IsValid(std::string_view token, std::string_view kind) const;
  Player& player_;
  std::set<std::string> codes_;
  int lastCode_ = 0;
  int lastTokens_ = 0, endedTokens_ = 0;  // tokens are numbered
};
}  // namespace Quarnel::Api::StandIn
