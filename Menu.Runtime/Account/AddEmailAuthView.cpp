/*
 * Checks the four texts of the form and hands them over as one request. Each change of a field
 * runs its rule and sets the problem on that field, an empty one if the text is right; the two
 * passwords are compared as well. display() enables the button only when all four are right, and
 * submitting a field goes through GoOn(), which raises submitted or moves the focus. Nothing is
 * sent until the owner calls AddAuthEmailAsync().
 */
#include "Menu.Runtime/Account/AddEmailAuthView.h"
#include <wctype.h>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Base/Text.h"
#include "Engine/Draw/Utf8.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(AddEmailAuthView, eng::Component) {}

// ---- rules
static std::u32string SignsOf(std::string_view text) {
  // Lengths are counted in signs, not bytes: "é" takes two bytes in UTF-8 but counts once.
  // readSign moves the position on, which is what ends the loop.
  std::u32string signs;
  for (std::size_t at = 0; at < text.size();)
    signs += eng::readSign(text, at);
  return signs;
}
static bool IsWordSign(char32_t sign) {
  // Made once and kept. Naming the locale lets letters such as "é" pass whatever locale the
  // process runs in.
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  return sign == '_' || iswalnum_l(static_cast<wint_t>(sign), unicode);
}
static bool IsEmail(std::string_view email) {  // a name, one @, and a domain with a dot in it
  const auto at = email.find('@'), dot = email.find('.', at == email.npos ? at : at + 2);
  return at != 0 && dot != email.npos && !email.ends_with('.') && email.find('@', at + 1) == email.npos &&
         email.find_first_of(" \t") == email.npos;
}
std::string EmailProblem(const std::string& text) {
  const std::string_view email = eng::trimmed(text);
  return email.empty() ? "Email is required" : IsEmail(email) ? "" : "Email is invalid";
}
std::string NicknameProblem(const std::string& nickname) {
  const std::u32string signs = SignsOf(nickname);
  return nickname.empty() ? "Nickname is required"
         : signs.size() >= 5 && signs.size() <= 16 && std::ranges::all_of(signs, IsWordSign)
             ? ""
             : "Nickname of user, alphabet, digits and _, 5 - 16 characters";
}
std::string PasswordProblem(const std::string& password) {
  // Bytes of a non-ASCII sign lie outside these ranges, so "É" adds to the length but doesn't
  // count as the uppercase letter.
  const auto has = [&](char from, char to) {
    return std::ranges::any_of(password, [=](char c) { return c >= from && c <= to; });
  };
  const auto length = SignsOf(password).size();
  return password.empty() ? "Field is required"
         : length >= 6 && length <= 25 && has('a', 'z') && has('A', 'Z') && has('0', '9')
             ? ""
             : "Password must be at least one lowercase letter, uppercase letter and number. 6 - 25 characters";
}

// ---- the form
void AddEmailAuthView::created() {
  const auto check = [this](InputControlView& input, std::string (*problemOf)(const std::string&)) {
    on(input.onValueChanged(),
       [&input, problemOf](const std::string& text) { input.SetErrorMessage(problemOf(text), false); });
  };
  check(*_emailInput, EmailProblem);
  check(*_nicknameInput, NicknameProblem);
  check(*_passwordInput, PasswordProblem);
  check(*_repeatPasswordInput, PasswordProblem);
  // Either password can break or mend the match. If the rule check ran after this one, its empty
  // result would wipe the mismatch message.
  for (const auto* input : {&_passwordInput, &_repeatPasswordInput})
    on((*input)->onValueChanged(), [this](const std::string&) { CheckRepeatedPassword(); });
  for (const InputControlView* input : Inputs())
    on(input->field->submitted, [this](const std::string&) { GoOn(); });
  // No check is needed here: display() keeps the button disabled until every field is right.
  on(_signInButton->click, [this] { submitted(); });
}
// An untouched field has no error yet, so the text must be looked at too.
static bool IsRight(const InputControlView* input) { return !input->text().empty() && !input->HasError(); }
void AddEmailAuthView::GoOn() {
  const auto inputs = Inputs();
  const auto next = std::ranges::find_if_not(inputs, IsRight);
  next == inputs.end() ? submitted() : (*next)->field->focus();
}
// A repeated text that breaks the password rules keeps that message. Otherwise "Abcde2" against
// "Abcde1" is a mismatch, and changing the first password to "Abcde2" clears it.
void AddEmailAuthView::CheckRepeatedPassword() {
  const std::string repeated = _repeatPasswordInput->text();
  if (PasswordProblem(repeated).empty())
    _repeatPasswordInput->SetErrorMessage(repeated == _passwordInput->text() ? "" : "Password must be match", false);
}
void AddEmailAuthView::display() {
  _signInButton->interactable = std::ranges::all_of(Inputs(), IsRight);
  _signInButton->object().setActive(!waits());
  _sends->setActive(waits());
  eng::Group& fields = eng::Group::of(*_fields);
  fields.interactable = !waits();
  fields.alpha = waits() ? 0.6f : 1;
}
eng::Task<> AddEmailAuthView::AddAuthEmailAsync() {
  // The password goes before the nickname here, unlike in Inputs().
  return Client::Game::Get<Client::AuthorizationSystem>()->AddEmailAuthAsync(
      std::string(eng::trimmed(_emailInput->text())), _passwordInput->text(), _nicknameInput->text());
}
}  // namespace Quarnel::Menu
