/*
 * Changes the player's password and adds ways to sign in. The slow hashing runs through _beside,
 * during which others may change the account, so its result is written only afterwards. Each new
 * way to sign in passes through Add, which checks it and records it in the account.
 */
#include "Api/StandIn/Profile.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
bool Profile::HasPassword(const Text& password) const {
  // A copy, as the account may change while _beside works. An account without a password matches
  // none, not even an empty one.
  const std::string known = _player.account.Password;
  bool fits = false;
  if (!known.empty())
    _beside([&] { fits = IsPassword(password.value_or(""), known); });
  return fits;
}
std::string Profile::HashedBeside(const Text& password) const {
  std::string hashed;
  _beside([&] { hashed = Hashed(password.value_or("")); });
  return hashed;
}
void Profile::UserChangePassword(UserChangePasswordCommand command) {
  if (!HasPassword(command.OldPassword))
    throw Refusal{400, "password_not_match:this is the wrong password"};
  _player.account.Password = HashedBeside(command.NewPassword);
}

void Profile::Add(const std::string& method, const std::string& proof) {
  constexpr std::size_t longest = 4096, most = 20;
  const std::string signIn = method + " " + proof;
  std::vector<std::string>& known = _player.account.SignIns;
  if (signIn.size() > longest || known.size() >= most)
    throw Refusal{400, "Nobody needs so many ways to sign in, or such a long one"};
  if (_isTaken(signIn))
    throw Refusal{400, "Somebody else signs in like this already"};
  known.push_back(signIn);
  // Each method is listed once, however many proofs it has.
  auto& methods = *_player.account.User.LoginMethods;
  if (!std::ranges::count(methods, Text(method)))
    methods.push_back(method);
}
void Profile::AddEmailAuth(AddEmailPasswordAuthRequest request) {
  // Hashing comes first, so that the checks in Add and the writing follow without a pause between
  // them. If Add refuses, e-mail, nickname and password stay as they were.
  const std::string password = HashedBeside(request.Password);
  Add("email", eng::lowered(request.Email.value_or("")));
  _player.account.User.Email = request.Email;
  _player.account.Password = password;
  if (request.Nickname && !request.Nickname->empty())
    _player.account.User.Nickname = request.Nickname;
}
}  // namespace Quarnel::Api::StandIn
