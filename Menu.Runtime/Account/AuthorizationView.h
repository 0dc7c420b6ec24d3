// Signing in: by this device, by an e-mail, by a service of the system, or by a code that is typed, or read from a
// picture or by the camera.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/QrCodeReader.h"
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
  enum class Panel { Methods, Email, Codes, Code, Scan };  // what was used last; its head shows what went wrong
  void Show(Panel panel);
  void OnEmailClick();
  void OnBackClick() { Show(Panel::Methods); }
  void OpenQrCodePanel();
  void OpenTokenPanel();
  void StartScanQrCode() { run(StartScanQrCodeAsync()); }
  void ChoosePhoto() { run(ChooseImageAsync()); }
  void GetIt();

  void SignInByDeviceId();
  void SignInByGames();
  void SignInByApple();
  void SignInByEmail();
  void SignInByToken() { SignInOverCode(_token->text()); }
  void SignInOverCode(const std::string& code);
  template <class Way>
  void SignIn(Way way) {  // nothing while another one runs
    if (!_busy())
      run(_busy.During(SignInAsync(way())));
  }
  eng::Task<> SignInAsync(eng::Task<> way);
  eng::Task<> StartScanQrCodeAsync();
  eng::Task<> ChooseImageAsync();

  Busy _busy;
  eng::Property<Panel> _panel = Panel::Methods;
  eng::Property<std::string> _message;  // of the panel in use
  eng::Property<std::string> _reason;   // why e-mail and password were refused
  std::string _getItUrl;
  eng::Part<eng::SceneObject> _ways{this, "ways"}, _selectMethodBlock{this, "methods"}, _onlyEmail{this, "only-email"},
      _emailAndGames{this, "email-and-games"}, _signInEmailView{this, "by-email"}, _signInView{this, "codes"},
      _authTokenView{this, "by-code"}, _blockScreen{this, "waits"}, _getIt{this, "get-it"},
      _scanQrCode{this, "codes/scan"}, _methodsSay{this, "methods/say"}, _emailSays{this, "by-email/say"},
      _codesSay{this, "codes/say"}, _codeSays{this, "by-code/say"};
  eng::Part<QrCodeReader> _qrCodeReader{this, "scans"};
  eng::Part<InputControlView> _emailInput{this, "by-email/email"}, _passwordInput{this, "by-email/password"},
      _token{this, "by-code/code"};
};
}  // namespace Quarnel::Menu
