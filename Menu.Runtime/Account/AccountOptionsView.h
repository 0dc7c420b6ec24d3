// The settings' page of the account: by which ways one can sign in to it, and which can be added.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/AddEmailAuthView.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"

namespace Quarnel::Menu {
class LoginMethodView : public eng::Component {  // one of the ways
  DESCRIBED(LoginMethodView)
 public:
  void SetButtonState(bool added, bool canAdd);  // neither: it isn't seen

 private:
  eng::Part<eng::SceneObject> _add{this, "add"}, _added{this, "added"};
};

class AccountOptionsView : public eng::Component {
  DESCRIBED(AccountOptionsView)
 protected:
  void created() override;
  void display() override;
  void becameInactive() override;

 private:
  void OnEmailAddClick() { _showsForm = true; }
  void OnBackClick() { _showsForm = false; }
  void OnGooglePlayAddClick();
  void OnSignInWithAppleAddClick();
  eng::Task<> OnEmailAddExecuteAsync();
  eng::Task<> WaitAsync(eng::Task<> adding);
  Busy _busy;
  eng::Property<bool> _showsForm;
  eng::Part<LoginMethodView> _email{this, "by-email"}, _googlePlay{this, "by-games"}, _apple{this, "by-apple"};
  eng::Part<eng::Label> _emailText{this, "by-email/about"};
  eng::Part<AddEmailAuthView> _addEmailAuthView{this, "form"};
  eng::Part<eng::SceneObject> _scene{this, "scene"}, _waitBlock{this, "waits"};
};
}  // namespace Quarnel::Menu
