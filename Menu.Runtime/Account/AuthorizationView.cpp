// Signing in: by this device, by an e-mail, by a service of the system, or by a code that is typed, or read from a
// picture or by the camera.
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Workers.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/FilePicker.h"
#include "Menu.Runtime/Account/QrCodeReader.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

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
  eng::Task<> FindCodesAsync();

  Busy _busy;
  eng::Property<Panel> _panel = Panel::Methods;
  eng::Property<std::string> _message;  // of the panel in use
  eng::Property<std::string> _reason;   // why e-mail and password were refused
  eng::Property<std::string> _getItUrl;
  eng::Part<eng::SceneObject> _ways{this, "ways"}, _selectMethodBlock{this, "methods"}, _onlyEmail{this, "only-email"},
      _emailAndGames{this, "email-and-games"}, _signInEmailView{this, "by-email"}, _signInView{this, "codes"},
      _authTokenView{this, "by-code"}, _blockScreen{this, "waits"}, _getIt{this, "get-it"},
      _scanQrCode{this, "codes/scan"}, _methodsSay{this, "methods/say"}, _emailSays{this, "by-email/say"},
      _codesSay{this, "codes/say"}, _codeSays{this, "by-code/say"};
  eng::Part<QrCodeReader> _qrCodeReader{this, "scans"};
  eng::Part<InputControlView> _emailInput{this, "by-email/email"}, _passwordInput{this, "by-email/password"},
      _token{this, "by-code/code"};
};

using Client::AuthorizationSystem, Client::Game;

CLASS(AuthorizationView, FrameViewBase) {
  c.operation<&Self::OnEmailClick>("OnEmailClick").operation<&Self::OnBackClick>("OnBackClick");
  c.operation<&Self::OpenQrCodePanel>("OpenQrCodePanel").operation<&Self::OpenTokenPanel>("OpenTokenPanel");
  c.operation<&Self::StartScanQrCode>("StartScanQrCode").operation<&Self::ChoosePhoto>("ChoosePhoto");
  c.operation<&Self::GetIt>("GetIt").operation<&Self::SignInByDeviceId>("SignInByDeviceId");
  c.operation<&Self::SignInByGames>("SignInByGames").operation<&Self::SignInByApple>("SignInByApple");
  c.operation<&Self::SignInByEmail>("SignInByEmail").operation<&Self::SignInByToken>("SignInByToken");
}

void AuthorizationView::created() {
  _getItUrl = Common::ExtendedPlayerPrefs::GetString("get_it_url", "");
  if (!Common::ExtendedPlayerPrefs::HasKey("get_it_url"))
    run(FindCodesAsync());
  else if (_getItUrl().empty())
    eng::logWarning("get_it_url not defined");
  on(_emailInput->field->submitted, [this](const std::string&) { _passwordInput->field->focus(); });
  on(_passwordInput->field->submitted, [this](const std::string&) { SignInByEmail(); });
  on(_token->field->submitted, [this](const std::string&) { SignInByToken(); });
  on(_qrCodeReader->OnRecognize, [this](const std::string& code) {
    Show(Panel::Codes);
    SignInOverCode(code);
  });
}
// A backend that has a page with codes tells where.
eng::Task<> AuthorizationView::FindCodesAsync() {
  try {
    const auto told = co_await Game::Get<Client::IGameClient>()->Common().RootGetAsync();
    for (const auto& [name, value] : told.value_or(std::vector<std::pair<std::string, eng::JsonValue>>()))
      if (const auto* address = value.getIf<std::string>();
          name == "get_it_url" && address && (address->starts_with("http://") || address->starts_with("https://")))
        _getItUrl = *address;
  } catch (const std::exception&) {  // it can't be asked; signing in will tell
  }
  if (_getItUrl().empty())
    eng::logWarning("get_it_url not defined");
}
static void Say(eng::SceneObject& line, const std::string& message) {
  line.setActive(!message.empty());
  line.find("message")->get<eng::Label>()->text = message;
}
void AuthorizationView::display() {
  const Panel panel = _panel();
  const std::string message = _message();
  const bool email = panel == Panel::Email, code = panel == Panel::Code, scan = panel == Panel::Scan;
  const bool games = eng::the<GooglePlayGames>().IsAvailable();
  const auto& services = eng::the<eng::ApplicationServices>();
  _ways->setActive(!scan);
  _qrCodeReader->object().setActive(scan);
  _onlyEmail->setActive(!games);
  _emailAndGames->setActive(games);
  _scanQrCode->setActive(services.isMobile() || services.cameraAllowed);
  _selectMethodBlock->setActive(!email);
  _signInEmailView->setActive(email);
  _signInView->setActive(!code);
  _authTokenView->setActive(code);
  _getIt->setActive(!_getItUrl().empty());
  _blockScreen->setActive(_busy());
  Say(*_methodsSay, panel == Panel::Methods ? message : "");
  Say(*_emailSays, email ? message : "");
  Say(*_codesSay, panel == Panel::Codes ? message : "");
  Say(*_codeSays, code ? message : "");
  _passwordInput->SetErrorMessage(_reason());
}
void AuthorizationView::Show(Panel panel) {
  _message = "";
  _reason = "";
  _panel = panel;
}
void AuthorizationView::OnEmailClick() {
  Show(Panel::Email);
  _emailInput->field->focus();
}
void AuthorizationView::OpenQrCodePanel() {
  Show(Panel::Codes);
  InterfaceAnimation::ZoomInAnimation(*_signInView->get<eng::Layout>());
}
void AuthorizationView::OpenTokenPanel() {
  _token->SetText("");
  Show(Panel::Code);
  InterfaceAnimation::ZoomInAnimation(*_authTokenView->get<eng::Layout>());
  _token->field->focus();
}
void AuthorizationView::GetIt() { eng::the<eng::ApplicationServices>().openAddress(_getItUrl()); }

eng::Task<> AuthorizationView::StartScanQrCodeAsync() {
  if (co_await eng::the<eng::ApplicationServices>().askForCamera())
    Show(Panel::Scan);
  else
    eng::logWarning("Using WebCam not allowed by user");
}
static eng::Task<Api::Text> RecognizeFileAsync(std::string file) {
  const auto picture = co_await eng::beside([file] {  // a phone's photo takes its time
    const auto bytes = eng::readFile(file);
    return bytes ? eng::decodePicture(*bytes, eng::kPhotos) : nullptr;
  });
  co_return picture ? co_await RecognizeQrCodeAsync(picture) : Api::Text();
}
eng::Task<> AuthorizationView::ChooseImageAsync() {
  Show(Panel::Codes);
  const std::string file = co_await Menu::ChooseImageAsync(*this);
  if (file.empty())
    co_return;
  if (const Api::Text code = co_await _busy.During(RecognizeFileAsync(file)))
    SignInOverCode(*code);
  else
    _message = "QR code not recognized";
}

// ---- one way in for all methods
eng::Task<> AuthorizationView::SignInAsync(eng::Task<> way) {
  _message = "";
  _reason = "";
  try {
    co_await std::move(way);
    auto& menu = MenuViewChanger::Current();
    co_await menu.PrepareAsync();
    if (Common::ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) == 1)
      menu.OpenMainMenuView();  // the offline substitute knows no regions
    else
      menu.OpenServerSelectionView();
  } catch (const std::exception& problem) {
    eng::logError("Signing in failed: {}", problem.what());
    _message = "Authorization error";
    if (_panel() == Panel::Email)
      _reason = DefaultExceptionHandlerManager::GetExceptionMessage(std::current_exception());
  }
}
static AuthorizationSystem& Authorization() { return *Game::Get<AuthorizationSystem>(); }
void AuthorizationView::SignInByDeviceId() {
  Show(Panel::Methods);
  SignIn([]() -> eng::Task<> {  // which also takes an error of the call itself, as the offline substitute has it
    co_await Authorization().AuthOverDeviceIdAsync({.DeviceId = eng::the<eng::ApplicationServices>().deviceId()});
  });
}
void AuthorizationView::SignInByGames() {
  Show(Panel::Methods);
  SignIn([]() -> eng::Task<> {
    co_await Authorization().SignInOverGpgAsync(co_await SignInByGooglePlayGames::GetAuthCodeAsync());
  });
}
void AuthorizationView::SignInByApple() {
  Show(Panel::Methods);
  SignIn([]() -> eng::Task<> {
    co_await Authorization().AuthOverSignInWithAppleAsync(
        co_await SignInWithAppleManager::Instance().GetRequestAsync());
  });
}
void AuthorizationView::SignInByEmail() {
  const std::string email = _emailInput->text(), password = _passwordInput->text();
  if (!email.empty() && !password.empty())
    SignIn([&] { return Authorization().SignInOverEmailAsync(email, password); });
}
void AuthorizationView::SignInOverCode(const std::string& code) {
  SignIn([&] { return Authorization().AcceptAuthCodeAsync(code); });
}
}  // namespace Quarnel::Menu
