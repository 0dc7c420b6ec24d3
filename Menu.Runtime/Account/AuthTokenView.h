// The plate of the sign-in screen for codes that the backend has given the player elsewhere. A code is typed, or read
// from a picture or by the camera.
#pragma once
#include "Menu.Runtime/Account/AuthorizationViewManager.h"
#include "Menu.Runtime/Account/QrCodeReader.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"

namespace Quarnel::Menu {
class AuthTokenView : public eng::Component {
  DESCRIBED(AuthTokenView)
 public:
  bool Leads() const;  // its button is the amber one of the screen
  bool CloseLatest();  // the camera, or the form; false: neither is open

 protected:
  void created() override;
  void display() override;

 private:
  using Plate = AuthorizationViewManager::Plate;
  AuthorizationViewManager& SigningIn() const { return *get<AuthorizationViewManager>(); }
  void ShowForm(bool shows);
  void OpenTokenPanel() { ShowForm(true); }
  void OpenQrCodePanel() { CloseLatest(); }
  bool HasCode() const;
  void SignInByToken();
  void SignInOverCode(const std::string& code);
  void SignInByPicture(const std::string& file);
  void StartScanQrCode() { run(StartScanQrCodeAsync()); }
  eng::Task<> StartScanQrCodeAsync();
  void ChoosePhoto() { _choosing = untilDestroyed(ChoosePhotoAsync()); }
  eng::Task<> ChoosePhotoAsync();
  eng::Task<> FindCodesAsync();
  void GetIt();

  eng::Latest _choosing;
  eng::Property<bool> _showsForm, _scans;
  eng::Property<std::string> _getItUrl;
  eng::Part<eng::SceneObject> _ways{this, "ways"}, _waysToCode{this, "codes"}, _scanQrCode{this, "codes/scan"},
      _getIt{this, "get-it"}, _form{this, "by-code"}, _says{this, "codes/say"}, _formSays{this, "by-code/say"};
  eng::Part<eng::Button> _submit{this, "by-code/submit"};
  eng::Part<InputControlView> _token{this, "by-code/code"};
  eng::Part<QrCodeReader> _qrCodeReader{this, "scans"};
};
}  // namespace Quarnel::Menu
