// The form that adds an e-mail with a password to the account. A field tells its problem once it was changed.
#pragma once
#include <array>
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"

namespace Quarnel::Menu {
// The problem of a text in the form; empty: there is none. Spaces around an e-mail don't count.
std::string EmailProblem(const std::string& text);
std::string NicknameProblem(const std::string& nickname);
std::string PasswordProblem(const std::string& password);

class AddEmailAuthView : public eng::Component {
  DESCRIBED(AddEmailAuthView)
 public:
  eng::Event<> submitted;     // every field is right
  eng::Property<bool> waits;  // for the answer: the fields stay in sight, and nothing can be changed
  void FocusFirst() { _emailInput->field->focus(); }
  eng::Task<> AddAuthEmailAsync();

 protected:
  void created() override;
  void display() override;

 private:
  void CheckRepeatedPassword();
  void GoOn();  // sends the form, or leads to the first field that isn't right yet
  std::array<InputControlView*, 4> Inputs() const {
    return {_emailInput.get(), _nicknameInput.get(), _passwordInput.get(), _repeatPasswordInput.get()};
  }
  eng::Part<InputControlView> _emailInput{this, "email"}, _nicknameInput{this, "nickname"},
      _passwordInput{this, "password"}, _repeatPasswordInput{this, "repeated"};
  eng::Part<eng::Button> _signInButton{this, "submit"};
  eng::Part<eng::SceneObject> _fields{this, "fields"}, _sends{this, "sends"};
};
}  // namespace Quarnel::Menu
