// Signing in: by this device, by an e-mail, or by a code that was typed or stands in a picture.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"

namespace Quarnel::Menu {
class AuthorizationView : public FrameViewBase {
  DESCRIBED(AuthorizationView)
 protected:
  void created() override;
  void display() override;

 private:
  enum class Panel { Methods, Email, Codes, Code };  // what was used last; its head shows what went wrong
  void OnDeviceClick();
  void OnEmailClick();
  void OnBackClick() { Show(Panel::Methods); }
  void OpenQrCodePanel() { Show(Panel::Codes); }
  void OpenTokenPanel();
  void OnSignIn();        // with e-mail and password
  void SignInOverCode();  // that was typed
  void ChoosePhoto();
  void GetIt();
  void Show(Panel panel);
  void SignIn(eng::Task<> request);  // nothing while another one runs
  eng::Task<> SignInAsync(eng::Task<> request);
  eng::Task<> SignInOverPhotoAsync();

  Busy _busy;
  eng::Property<Panel> _panel = Panel::Methods;
  eng::Property<std::string> _message;  // of the panel in use
  eng::Property<std::string> _reason;   // why e-mail and password were refused
  std::string _getItUrl;
  eng::Part<eng::SceneObject> _selectMethodBlock{this, "methods"}, _signInEmailView{this, "by-email"},
      _signInView{this, "codes"}, _authTokenView{this, "by-code"}, _blockScreen{this, "waits"}, _getIt{this, "get-it"},
      _methodsSay{this, "methods/say"}, _emailSays{this, "by-email/say"}, _codesSay{this, "codes/say"},
      _codeSays{this, "by-code/say"};
  eng::Part<InputControlView> _emailInput{this, "by-email/email"}, _passwordInput{this, "by-email/password"},
      _token{this, "by-code/code"};
};
}  // namespace Quarnel::Menu
