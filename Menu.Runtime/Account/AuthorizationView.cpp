// Signing in: by this device, by an e-mail, by a service of the system, or by a code that is typed, or read from a
// picture or by the camera.
#include <cmath>
#include "Api/Client/ApiResponse.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Http/Http.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Tasks/Workers.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/FilePicker.h"
#include "Menu.Runtime/Account/QrCodeReader.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shared/Widgets/LongText.h"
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
  bool CloseLatest() override;

 private:
  // The plate above with the methods or the form for an e-mail, and the one below for codes. They open and close
  // independently; the one that was used last has the amber button and tells what went wrong.
  enum class Plate { Account, Codes };
  void Use(Plate plate);
  void ShowEmail(bool shows);
  void ShowCode(bool shows);
  void OnEmailClick() { ShowEmail(true); }
  void OnBackClick() { ShowEmail(false); }
  void OpenTokenPanel() { ShowCode(true); }
  void OpenQrCodePanel();
  void StartScanQrCode() { run(StartScanQrCodeAsync()); }
  void ChoosePhoto() { _asked = untilDestroyed(ChooseImageAsync()); }
  void GetIt();

  void SignInByDeviceId();
  void SignInByGames();
  void SignInByApple();
  void SignInByEmail();
  void SignInByToken() { SignInOverCode(_token->text()); }
  void SignInOverCode(const std::string& code);
  template <class Way>
  void SignIn(Way way) {  // nothing while another one runs
    if (_busy())
      return;
    Use(_used());  // what was wrong before is forgotten
    _signingIn = untilDestroyed(WaitAsync(SignInAsync(way())));
  }
  eng::Task<> WaitAsync(eng::Task<> request);
  template <class T>
  eng::Task<T> Blocked(eng::Task<T> request) {  // the screen, with a way out after a while
    _patience = Patience::Fresh;
    _takesLong = TellIfItTakesLongAsync();
    return _busy.During(std::move(request));
  }
  eng::Task<> TellIfItTakesLongAsync();
  void Cancel();
  eng::Task<> SignInAsync(eng::Task<> way);
  eng::Task<> StartScanQrCodeAsync();
  eng::Task<> ChooseImageAsync();
  eng::Task<> ReadPictureAsync(std::string file);
  eng::Task<> FindCodesAsync();

  Busy _busy;
  enum class Patience { Fresh, MayCancel, Network };
  eng::Property<Patience> _patience = Patience::Fresh;  // while it is busy
  eng::Latest _signingIn, _asked, _takesLong;
  eng::Property<Plate> _used = Plate::Account;
  eng::Property<bool> _showsEmail, _showsCode, _scans;
  eng::Property<std::string> _message;  // on the plate that was used last
  eng::Property<std::string> _reason;   // why e-mail and password were refused
  eng::Property<std::string> _getItUrl;
  eng::Part<eng::SceneObject> _ways{this, "ways"}, _selectMethodBlock{this, "methods"}, _onlyEmail{this, "only-email"},
      _emailAndGames{this, "email-and-games"}, _signInEmailView{this, "by-email"}, _signInView{this, "codes"},
      _authTokenView{this, "by-code"}, _blockScreen{this, "waits"}, _cancel{this, "waits/cancel"},
      _network{this, "waits/network"}, _getIt{this, "get-it"}, _scanQrCode{this, "codes/scan"},
      _methodsSay{this, "methods/say"}, _emailSays{this, "by-email/say"}, _codesSay{this, "codes/say"},
      _codeSays{this, "by-code/say"};
  eng::Part<eng::SceneObject> _stripes{this, "methods/device/stripes"};
  eng::Part<eng::Button> _device{this, "methods/device"}, _submitEmail{this, "by-email/submit"},
      _submitCode{this, "by-code/submit"};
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
  c.operation<&Self::Cancel>("Cancel");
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
    _scans = false;
    SignInOverCode(code);
  });
  for (const auto* input : {&_emailInput, &_passwordInput})
    on((*input)->field->gotFocus, [this] { _used = Plate::Account; });
  on(_token->field->gotFocus, [this] { _used = Plate::Codes; });
  on(eng::the<eng::ApplicationServices>().fileDropped, [this](const std::string& file) {
    if (!_busy() && !_scans())
      _asked = untilDestroyed(ReadPictureAsync(file));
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
static void Say(eng::SceneObject& line, const std::string& message, float room) {  // in at most two lines
  line.setActive(!message.empty());
  eng::Label& label = *line.find("message")->get<eng::Label>();
  SetLongText(label, message, room, 48);
  label.layout().width = eng::Layout::kNone;
  label.layout().width = std::ceil(label.layout().wantedSize(room).x);  // of its longest line, not of all the room
}
void AuthorizationView::display() {
  const bool email = _showsEmail(), code = _showsCode(), games = eng::the<GooglePlayGames>().IsAvailable();
  const auto& services = eng::the<eng::ApplicationServices>();
  _ways->setActive(!_scans());
  _qrCodeReader->object().setActive(_scans());
  _onlyEmail->setActive(!games);
  _emailAndGames->setActive(games);
  _scanQrCode->setActive(services.isMobile() || services.cameraAllowed);
  _selectMethodBlock->setActive(!email);
  _signInEmailView->setActive(email);
  _signInView->setActive(!code);
  _authTokenView->setActive(code);
  _getIt->setActive(!_getItUrl().empty());

  _blockScreen->setActive(_busy());
  _cancel->setActive(_patience() != Patience::Fresh);
  _network->setActive(_patience() == Patience::Network);

  const std::string message = _message(), ofAccount = _used() == Plate::Account ? message : "",
                    ofCodes = _used() == Plate::Codes ? message : "";
  Say(*_methodsSay, ofAccount, 376);
  Say(*_emailSays, ofAccount, 300);
  Say(*_codesSay, ofCodes, _getItUrl().empty() ? 300 : 140);
  Say(*_codeSays, ofCodes, 216);
  _passwordInput->SetErrorMessage(_reason());

  const bool codeLeads = code && _used() == Plate::Codes;  // one amber button on a screen
  for (const auto& [button, leads] : {std::pair(_device.get(), !codeLeads), std::pair(_submitEmail.get(), !codeLeads),
                                      std::pair(_submitCode.get(), codeLeads)})
    button->look = eng::lookOf(leads ? "amber" : "raised");
  _stripes->setActive(!codeLeads);
}
void AuthorizationView::Use(Plate plate) {
  _message = "";
  _reason = "";
  _used = plate;
}
void AuthorizationView::ShowEmail(bool shows) {
  Use(Plate::Account);
  _showsEmail = shows;
  if (shows)
    _emailInput->field->focus();
}
void AuthorizationView::ShowCode(bool shows) {
  Use(Plate::Codes);
  _showsCode = shows;
  _token->SetText("");
  InterfaceAnimation::ZoomInAnimation(*(shows ? _authTokenView : _signInView)->get<eng::Layout>());
  if (shows)
    _token->field->focus();
}
void AuthorizationView::OpenQrCodePanel() {
  if (_scans())
    _scans = false;
  else
    ShowCode(false);
}
bool AuthorizationView::CloseLatest() {
  if (_busy())
    Cancel();
  else if (_scans())
    _scans = false;
  else if (_showsCode() && (_used() == Plate::Codes || !_showsEmail()))
    ShowCode(false);
  else if (_showsEmail())
    ShowEmail(false);
  else
    return false;
  return true;
}
void AuthorizationView::GetIt() { eng::the<eng::ApplicationServices>().openAddress(_getItUrl()); }

eng::Task<> AuthorizationView::StartScanQrCodeAsync() {
  Use(Plate::Codes);
  if (co_await eng::the<eng::ApplicationServices>().askForCamera())
    _scans = true;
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
  Use(Plate::Codes);
  const std::string file = co_await Menu::ChooseImageAsync(*this);
  if (!file.empty())
    co_await ReadPictureAsync(file);
}
eng::Task<> AuthorizationView::ReadPictureAsync(std::string file) {
  Use(Plate::Codes);
  const auto reading = RecognizeFileAsync(file);  // held here, so that this ends at once when it is cancelled
  if (const Api::Text code = co_await Blocked(reading))
    SignInOverCode(*code);
  else
    _message = "QR code not recognized";
}

// ---- one way in for all methods
eng::Task<> AuthorizationView::WaitAsync(eng::Task<> request) {
  const eng::Ref<eng::Selectable> before(eng::the<eng::Focus>().focused());
  co_await Blocked(std::move(request));
  if (before && before->active())  // a refused text can be corrected at once
    before->focus();
}
eng::Task<> AuthorizationView::TellIfItTakesLongAsync() {
  co_await eng::realDelay(3);
  _patience = Patience::MayCancel;
  co_await eng::realDelay(7);
  _patience = Patience::Network;
}
void AuthorizationView::Cancel() {
  _signingIn.cancel();
  _asked.cancel();
  if (auto* authorization = Game::Get<AuthorizationSystem>(); authorization->Authorized())
    authorization->Logout();
}
// The reason of a failure that no other password or code can mend.
static std::string Told(const std::exception_ptr& failure) {
  constexpr int kForbidden = 403;  // such as a ban
  try {
    std::rethrow_exception(failure);
  } catch (const Api::ApiException& refusal) {
    if (refusal.ErrorCode == kForbidden)
      return DefaultExceptionHandlerManager::GetExceptionMessage(failure);
  } catch (const eng::HttpError&) {
    return DefaultExceptionHandlerManager::GetExceptionMessage(failure);
  } catch (const std::exception&) {
  }
  return "Authorization error";
}
eng::Task<> AuthorizationView::SignInAsync(eng::Task<> way) {
  eng::Latest held;  // so that this ends at once when it is cancelled, though the request can't be called back
  held = way;
  try {
    co_await way;
    auto& menu = MenuViewChanger::Current();
    co_await menu.PrepareAsync();
    if (Common::ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) == 1)
      menu.EnterMainMenu();  // the offline substitute knows no regions
    else
      menu.OpenServerSelectionView();
  } catch (const std::exception& problem) {
    eng::logError("Signing in failed: {}", problem.what());
    const bool byEmail = _used() == Plate::Account && _showsEmail();  // which has a place for the reason
    _message = byEmail ? "Authorization error" : Told(std::current_exception());
    if (byEmail)
      _reason = DefaultExceptionHandlerManager::GetExceptionMessage(std::current_exception());
  }
}
static AuthorizationSystem& Authorization() { return *Game::Get<AuthorizationSystem>(); }
void AuthorizationView::SignInByDeviceId() {
  Use(Plate::Account);
  SignIn([]() -> eng::Task<> {  // which also takes an error of the call itself, as the offline substitute has it
    co_await Authorization().AuthOverDeviceIdAsync({.DeviceId = eng::the<eng::ApplicationServices>().deviceId()});
  });
}
void AuthorizationView::SignInByGames() {
  Use(Plate::Account);
  SignIn([]() -> eng::Task<> {
    co_await Authorization().SignInOverGpgAsync(co_await SignInByGooglePlayGames::GetAuthCodeAsync());
  });
}
void AuthorizationView::SignInByApple() {
  Use(Plate::Account);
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
