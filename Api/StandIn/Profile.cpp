#include "Api/StandIn/Profile.h"
#include "Api/StandIn/Password.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
bool Profile::HasPassword(const Text& password) const {
  const std::string& known = player_.account.Password;
  return !known.empty() && IsPassword(password.value_or(""), known);
}
void Profile::UserChangePassword(UserChangePasswordCommand command) {
  if (!HasPassword(command.OldPassword))
    throw Refusal{400, "password_not_match:this is the wrong password"};
  player_.account.Password = Hashed(command.NewPassword.value_or(""));
}

void Profile::Add(const std::string& method, const std::string& proof) {
  if (isTaken_(method + " " + proof))
    throw Refusal{400, "Somebody else signs in like this already"};
  player_.account.SignIns.push_back(method + " " + proof);
  auto& methods = *player_.account.User.LoginMethods;
  if (!std::ranges::count(methods, Text(method)))
    methods.push_back(method);
}
void Profile::AddEmailAuth(AddEmailPasswordAuthRequest request) {
  Add("email", eng::lowered(request.Email.value_or("")));
  player_.account.User.Email = request.Email;
  player_.account.Password = Hashed(request.Password.value_or(""));
  if (request.Nickname && !request.Nickname->empty())
    player_.account.User.Nickname = request.Nickname;
}
}  // namespace Quarnel::Api::StandIn
