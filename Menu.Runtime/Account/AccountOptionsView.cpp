#include "Menu.Runtime/Account/AccountOptionsView.h"
#include <wctype.h>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Draw/Utf8.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(AccountOptionsView, eng::Component, "Quarnel.Menu.Scripts.Runtime.OptionsView.Account.AccountOptionsView") {
  c.operation<&Self::OnEmailAddClick>("OnEmailAddClick").operation<&Self::OnBackClick>("OnBackClick");
  c.operation<&Self::OnSignInClick>("OnSignInClick");
}

// ---- rules
static std::u32string SignsOf(std::string_view text) {
  std::u32string signs;
  for (std::size_t at = 0; at < text.size();)
    signs += eng::readSign(text, at);
  return signs;
}
static bool IsWordSign(char32_t sign) {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return sign == '_' || iswalnum_l(static_cast<wint_t>(sign), unicode);
}
static bool AreAll(const std::u32string& text, std::u32string_view more) {
  return !text.empty() &&
         std::ranges::all_of(text, [&](char32_t c) { return IsWordSign(c) || more.find(c) != more.npos; });
}
static bool IsEmail(const std::string& email) {  // name@label.xx, or more groups of two or three signs
  const std::u32string text = SignsOf(email);
  const auto at = text.find(U'@');
  if (at == text.npos || !AreAll(text.substr(0, at), U".-"))
    return false;
  std::u32string host = text.substr(at + 1);
  const auto dot = host.find(U'.');
  if (dot == host.npos || !AreAll(host.substr(0, dot), U"-"))
    return false;
  for (host.erase(0, dot); !host.empty();) {
    const auto next = std::min(host.find(U'.', 1), host.size());
    if (next < 3 || next > 4 || !AreAll(host.substr(1, next - 1), U""))
      return false;
    host.erase(0, next);
  }
  return true;
}
std::string EmailProblem(const std::string& email) {
  return email.empty() ? "Email is required" : IsEmail(email) ? "" : "Email is invalid";
}
std::string NicknameProblem(const std::string& nickname) {
  const std::u32string signs = SignsOf(nickname);
  return nickname.empty() ? "Nickname is required"
         : signs.size() >= 5 && signs.size() <= 16 && AreAll(signs, U"")
             ? ""
             : "Nickname of user, alphabet, digits and _, 5 - 16 characters";
}
std::string PasswordProblem(const std::string& password) {
  const auto has = [&](char from, char to) {
    return std::ranges::any_of(password, [=](char c) { return c >= from && c <= to; });
  };
  const auto length = SignsOf(password).size();
  return password.empty() ? "Field is required"
         : length >= 6 && length <= 25 && has('a', 'z') && has('A', 'Z') && has('0', '9')
             ? ""
             : "Password must be at least one lowercase letter, uppercase letter and number. 6 - 25 characters";
}
std::string RepeatedPasswordProblem(const std::string& repeated, const std::string& password) {
  const std::string problem = PasswordProblem(repeated);
  return !problem.empty() || repeated == password ? problem : "Password must be match";
}

// ---- the page
void AccountOptionsView::created() {
  for (const auto* input : {&_emailInput, &_nicknameInput, &_passwordInput, &_repeatPasswordInput})
    on((*input)->field->typed, [this](const std::string&) { Validate(); });
}
void AccountOptionsView::Validate() {  // what is still empty is not wrong yet
  const auto check = [](InputControlView& input, const std::string& problem) {
    input.SetErrorMessage(input.text().empty() ? "" : problem, false);
    return problem.empty();
  };
  bool valid = check(*_emailInput, EmailProblem(_emailInput->text()));
  valid &= check(*_nicknameInput, NicknameProblem(_nicknameInput->text()));
  valid &= check(*_passwordInput, PasswordProblem(_passwordInput->text()));
  valid &= check(*_repeatPasswordInput, RepeatedPasswordProblem(_repeatPasswordInput->text(), _passwordInput->text()));
  _valid = valid;
}
void AccountOptionsView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  bool added = false;
  if (user)
    for (const std::string& method : Api::Present(user->LoginMethods))
      added |= method == "email";
  _rootBlock->setActive(!_showsForm());
  _emailBlock->setActive(_showsForm());
  _waitBlock->setActive(_busy());
  _emailAdded->setActive(added);
  _emailButton->object().setActive(!added);
  _emailText->text = added && user ? user->Email.value_or("") : "Add one, and you can sign in on other devices too";
  _signInButton->interactable = _valid() && !_busy();
}
void AccountOptionsView::OnSignInClick() { run(_busy.During(AddAuthEmailAsync())); }
eng::Task<> AccountOptionsView::AddAuthEmailAsync() {
  try {
    co_await Game::Get<Client::AuthorizationSystem>()->AddEmailAuthAsync(_emailInput->text(), _passwordInput->text(),
                                                                         _nicknameInput->text());
    _showsForm = false;
  } catch (const std::exception&) {
    PopupManager::Instance().Show({.Message = "Failed"});
    throw;
  }
}
}  // namespace Quarnel::Menu
