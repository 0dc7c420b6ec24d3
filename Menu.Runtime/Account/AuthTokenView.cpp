/*
 * Runs the plate for sign-in codes: a typed code, a camera scan and a chosen or dropped picture
 * end in the manager's SignIn(), which keeps the failure that display() reads back. Two flags
 * decide what is in sight: _scans hides the ways in favour of the camera, and _showsForm swaps the
 * list of code sources for the form. Besides that, created() settles the address that GetIt()
 * opens, from the preferences or else from the backend.
 */
#include "Menu.Runtime/Account/AuthTokenView.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Workers.h"
#include "Menu.Runtime/Account/FilePicker.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"

namespace Quarnel::Menu {
using Client::Game, Common::ExtendedPlayerPrefs;

CLASS(AuthTokenView, eng::Component) {
  c.operation<&Self::OpenQrCodePanel>("OpenQrCodePanel").operation<&Self::OpenTokenPanel>("OpenTokenPanel");
  c.operation<&Self::StartScanQrCode>("StartScanQrCode").operation<&Self::ChoosePhoto>("ChoosePhoto");
  c.operation<&Self::GetIt>("GetIt").operation<&Self::SignInByToken>("SignInByToken");
}

void AuthTokenView::created() {
  // A stored key wins even when its value is empty: the backend is asked only if the key doesn't
  // exist.
  _getItUrl = ExtendedPlayerPrefs::GetString("get_it_url", "");
  if (!ExtendedPlayerPrefs::HasKey("get_it_url"))
    run(FindCodesAsync());
  else if (_getItUrl().empty())
    eng::logWarning("get_it_url not defined");
  on(_token->field->submitted, [this](const std::string&) { SignInByToken(); });
  // TurnTo, not Use: the manager gives the focus back to the field after a refusal, and Use would
  // wipe the message that the player is to read.
  on(_token->field->gotFocus, [this] { SigningIn().TurnTo(Plate::Codes); });
  // The camera is put away first, so a refused code leaves the player on the plate, where the
  // message shows.
  on(_qrCodeReader->OnRecognize, [this](const std::string& code) {
    _scans = false;
    SignInOverCode(code);
  });
  on(eng::the<eng::ApplicationServices>().fileDropped, [this](const std::string& file) {
    if (!_scans())
      SignInByPicture(file);
  });
}
void AuthTokenView::display() {
  const auto& services = eng::the<eng::ApplicationServices>();
  _ways->setActive(!_scans());
  _qrCodeReader->object().setActive(_scans());
  _waysToCode->setActive(!_showsForm());
  _form->setActive(_showsForm());
  _scanQrCode->setActive(services.isMobile() || services.cameraAllowed);

  const std::string message = TextOfSignInFailure(SigningIn().FailureOf(Plate::Codes));
  _getIt->setActive(!_getItUrl().empty() && message.empty());  // there is room for one of them
  Say(*_says, message);
  Say(*_formSays, message);
  _submit->interactable = HasCode();
  _submit->look = eng::lookOf(Leads() ? "amber" : "raised");
}
// Having been used last isn't enough. With the form closed its button is out of sight, so the
// account plate keeps the amber one.
bool AuthTokenView::Leads() const { return _showsForm() && SigningIn().IsUsed(Plate::Codes); }
// One layer for each call, the camera before the form. AuthorizationView goes on to its own form
// when this returns false.
bool AuthTokenView::CloseLatest() {
  if (_scans())
    _scans = false;
  else if (_showsForm())
    ShowForm(false);
  else
    return false;
  return true;
}
// Opening and closing both drop the typed code and the last failure. The animation runs on the
// part that comes into sight.
void AuthTokenView::ShowForm(bool shows) {
  SigningIn().Use(Plate::Codes);
  _showsForm = shows;
  _token->SetText("");
  InterfaceAnimation::ZoomInAnimation(*(shows ? _form : _waysToCode)->get<eng::Layout>());
  if (shows)
    _token->field->focus();
}

// ---- a code
bool AuthTokenView::HasCode() const { return !eng::trimmed(_token->text()).empty(); }
// Submitting the field doesn't pass through the button that display() disables, so an empty code
// is stopped here as well.
void AuthTokenView::SignInByToken() {
  if (HasCode())
    SignInOverCode(_token->text());
}
void AuthTokenView::SignInOverCode(const std::string& code) {
  SigningIn().SignIn(Plate::Codes, [&] { return Game::Get<Client::AuthorizationSystem>()->AcceptAuthCodeAsync(code); });
}
// The path is taken by value, because the routine goes on after the caller's string may be gone.
static eng::Task<> SignInByPictureAsync(std::string file) {
  const auto picture = co_await eng::beside([file] {  // a phone's photo takes its time
    const auto bytes = eng::readFile(file);
    return bytes ? eng::decodePicture(*bytes, eng::kPhotos) : nullptr;
  });
  // A file that can't be read, one that can't be decoded and a picture without a code all end in
  // the same message. SignInProblem carries it to the player through TextOfSignInFailure().
  const Api::Text code = picture ? co_await RecognizeQrCodeAsync(picture) : Api::Text();
  if (!code)
    throw SignInProblem("QR code not recognized");
  co_await Game::Get<Client::AuthorizationSystem>()->AcceptAuthCodeAsync(*code);
}
void AuthTokenView::SignInByPicture(const std::string& file) {
  SigningIn().SignIn(Plate::Codes, [&] { return SignInByPictureAsync(file); });
}
eng::Task<> AuthTokenView::ChoosePhotoAsync() {
  SigningIn().Use(Plate::Codes);
  const std::string file = co_await ChooseImageAsync(*this);
  // With an empty path no sign-in is started.
  if (!file.empty())
    SignInByPicture(file);
}
eng::Task<> AuthTokenView::StartScanQrCodeAsync() {
  SigningIn().Use(Plate::Codes);
  if (co_await eng::the<eng::ApplicationServices>().askForCamera())
    _scans = true;
  else
    eng::logWarning("Using WebCam not allowed by user");
}

// ---- where codes come from: a backend that has a page with them tells where
eng::Task<> AuthTokenView::FindCodesAsync() {
  // The address found isn't stored in the preferences here, so the next created() asks again. Only
  // http and https are taken, since the text comes from the backend and is handed to openAddress()
  // later.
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
void AuthTokenView::GetIt() { eng::the<eng::ApplicationServices>().openAddress(_getItUrl()); }
}  // namespace Quarnel::Menu
