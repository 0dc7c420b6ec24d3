#include "Api/StandIn/Profile.h"
#include "Api/StandIn/Password.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
bool Profile::HasPassword(const Text& password) const {
  const std::string& known = _player.account.Password;
  return !known.empty() && IsPassword(password.value_or(""), known);
}
void Profile::UserChangePassword(UserChangePasswordCommand command) {
  if (!HasPassword(command.OldPassword))
    throw Refusal{400, "password_not_match:this is the wrong password"};
  _player.account.Password = Hashed(command.NewPassword.value_or(""));
}

void Profile::Add(const std::string& method, const std::string& proof) {
  if (_isTaken(method + " " + proof))
    throw Refusal{400, "Somebody else signs in like this already"};
  _player.account.SignIns.push_back(method + " " + proof);
  auto& methods = *_player.account.User.LoginMethods;
  if (!std::ranges::count(methods, Text(method)))
    methods.push_back(method);
}
void Profile::AddEmailAuth(AddEmailPasswordAuthRequest request) {
  Add("email", eng::lowered(request.Email.value_or("")));
  _player.account.User.Email = request.Email;
  _player.account.Password = Hashed(request.Password.value_or(""));
  if (request.Nickname && !request.Nickname->empty())
    _player.account.User.Nickname = request.Nickname;
}
}  // namespace Quarnel::Api::StandIn
