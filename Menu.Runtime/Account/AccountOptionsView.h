// The settings' page of the account: by which ways one can sign in to it, and a form that adds an e-mail.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"

namespace Quarnel::Menu {
// What is wrong with a text of the form; empty: nothing.
std::string EmailProblem(const std::string& email);
std::string NicknameProblem(const std::string& nickname);
std::string PasswordProblem(const std::string& password);
std::string RepeatedPasswordProblem(const std::string& repeated, const std::string& password);

class AccountOptionsView : public eng::Component {
  DESCRIBED(AccountOptionsView)
 protected:
  void created() override;
  void display() override;

 private:
  void OnEmailAddClick() { _showsForm = true; }
  void OnBackClick() { _showsForm = false; }
  void OnSignInClick();
  void Validate();
  eng::Task<> AddAuthEmailAsync();
  Busy _busy;
  eng::Property<bool> _showsForm, _valid;
  eng::Part<eng::SceneObject> _rootBlock{this, "ways"}, _emailBlock{this, "form"}, _waitBlock{this, "waits"},
      _emailAdded{this, "email-added"};
  eng::Part<eng::Button> _emailButton{this, "add"}, _signInButton{this, "submit"};
  eng::Part<eng::Label> _emailText{this, "email-text"};
  eng::Part<InputControlView> _emailInput{this, "email"}, _nicknameInput{this, "nickname"},
      _passwordInput{this, "password"}, _repeatPasswordInput{this, "repeated"};
};
}  // namespace Quarnel::Menu
