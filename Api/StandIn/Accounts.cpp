#include "Api/StandIn/Accounts.h"
#include <algorithm>
#include "Api/Records/UserEventData.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
// Tokens of an earlier run are good too: a client that has kept them need not sign in again.
bool Accounts::IsValid(std::string_view token, std::string_view kind) const {
  if (!token.starts_with(kind))
    return false;
  const auto number = eng::numberIn<int>(token.substr(kind.size()));
  return number && *number > endedTokens_;
}
bool Accounts::Knows(const std::string& authorization) const { return IsValid(authorization, "Bearer access-"); }
void Accounts::LogOut(LogoutCause cause, std::string message) {
  endedTokens_ = lastTokens_;
  player_.Tell(UserEventDataLogout{.Cause = cause, .Message = std::move(message)});
}
AccessRefreshToken Accounts::NewTokens() {
  const std::string number = std::to_string(++lastTokens_);
  return {
      .AccessToken = "access-" + number, .RefreshToken = "refresh-" + number, .TokenType = "bearer", .ExpiresIn = 3600};
}

static void Check(const Text& password) {
  if (password == "wrong")
    throw Refusal{400, "password_not_match:this is the wrong password"};
}
AccessRefreshToken Accounts::UserSignIn(SignInByEmailCommand command, Optional<ClientType>) {
  Check(command.Password);
  return NewTokens();
}
AccessRefreshToken Accounts::AcceptAuthCode(std::string code, Optional<ClientType>) {
  if (!codes_.erase(code))
    throw Refusal{400, "auth_code_not_found_or_expired:unknown code"};
  return NewTokens();
}
AccessRefreshToken Accounts::RefreshToken(TokenRefreshCommand command, Optional<ClientType>) {
  if (!IsValid(command.RefreshToken.value_or(""), "refresh-"))
    throw Refusal{401, "the refresh token is not valid"};
  return NewTokens();
}
GenerateAuthCodeResponse Accounts::GenerateAuthCodeByUser(LoginCommand command) {
  Check(command.Password);
  const std::string code = "code-" + std::to_string(++lastCode_);
  codes_.insert(code);
  return {.Code = code, .ExpiredAt = DateTime::utc(eng::now() + std::chrono::minutes(5))};
}

void Accounts::AddMethod(const std::string& method) {
  auto& methods = *player_.account.LoginMethods;
  if (!std::ranges::count(methods, Text(method)))
    methods.push_back(method);
  player_.Tell(UserEventDataUser{.Dirty = true});
}
void Accounts::AddEmailAuth(AddEmailPasswordAuthRequest request) {
  player_.account.Email = request.Email;
  if (request.Nickname)
    player_.account.Nickname = request.Nickname;
  AddMethod("email");
}
void Accounts::ProfileChangeRegion(std::string region) {
  player_.account.Region = region;
  player_.Tell(UserEventDataUser{.Region = region});
}
void Accounts::UserChangePassword(UserChangePasswordCommand command) { Check(command.OldPassword); }
}  // namespace Quarnel::Api::StandIn
