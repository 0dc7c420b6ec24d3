#include "Menu.Runtime/Account/AuthorizationView.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/QrCode/QrCode.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Account/FilePicker.h"
#include "Menu.Runtime/Shell/Requests/DefaultExceptionHandlerManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"

namespace Quarnel::Menu {
using Client::AuthorizationSystem, Client::Game;

CLASS(AuthorizationView, FrameViewBase, "Quarnel.Menu.Scripts.Runtime.Authorization.AuthorizationView") {
  c.operation<&Self::OnDeviceClick>("OnDeviceClick").operation<&Self::OnEmailClick>("OnEmailClick");
  c.operation<&Self::OnBackClick>("OnBackClick").operation<&Self::OpenQrCodePanel>("OpenQrCodePanel");
  c.operation<&Self::OpenTokenPanel>("OpenTokenPanel").operation<&Self::OnSignIn>("OnSignIn");
  c.operation<&Self::SignInOverCode>("SignInOverCode").operation<&Self::ChoosePhoto>("ChoosePhoto");
  c.operation<&Self::GetIt>("GetIt");
}

void AuthorizationView::created() {
  _getItUrl = Common::ExtendedPlayerPrefs::GetString("get_it_url", "");
  if (_getItUrl.empty())
    eng::logWarning("get_it_url not defined");
  on(_emailInput->field->submitted, [this](const std::string&) { _passwordInput->field->focus(); });
  on(_passwordInput->field->submitted, [this](const std::string&) { OnSignIn(); });
  on(_token->field->submitted, [this](const std::string&) { SignInOverCode(); });
}
static void Say(eng::SceneObject& line, const std::string& message) {
  line.setActive(!message.empty());
  line.find("message")->get<eng::Label>()->text = message;
}
void AuthorizationView::display() {
  const Panel panel = _panel();
  const std::string message = _message();
  const bool email = panel == Panel::Email, code = panel == Panel::Code;
  _selectMethodBlock->setActive(!email);
  _signInEmailView->setActive(email);
  _signInView->setActive(!code);
  _authTokenView->setActive(code);
  _getIt->setActive(!_getItUrl.empty());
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
void AuthorizationView::OpenTokenPanel() {
  _token->SetText("");
  Show(Panel::Code);
  _token->field->focus();
}
void AuthorizationView::GetIt() { eng::the<eng::ApplicationServices>().openAddress(_getItUrl); }

// ---- one way in for all methods
void AuthorizationView::SignIn(eng::Task<> request) { run(_busy.During(SignInAsync(std::move(request)))); }
eng::Task<> AuthorizationView::SignInAsync(eng::Task<> request) {
  _message = "";
  _reason = "";
  try {
    co_await std::move(request);
    auto& menu = MenuViewChanger::Current();
    co_await menu.PrepareAsync();
    menu.OpenServerSelectionView();
  } catch (const std::exception& problem) {
    eng::logError("Signing in failed: {}", problem.what());
    _message = "Authorization error";
    if (_panel() == Panel::Email)
      _reason = DefaultExceptionHandlerManager::GetExceptionMessage(std::current_exception());
  }
}
void AuthorizationView::OnDeviceClick() {
  if (_busy())
    return;
  Show(Panel::Methods);
  SignIn(Game::Get<AuthorizationSystem>()->AuthOverDeviceIdAsync(
      {.DeviceId = eng::the<eng::ApplicationServices>().deviceId()}));
}
void AuthorizationView::OnSignIn() {
  if (!_busy() && !_emailInput->text().empty() && !_passwordInput->text().empty())
    SignIn(Game::Get<AuthorizationSystem>()->SignInOverEmailAsync(_emailInput->text(), _passwordInput->text()));
}
void AuthorizationView::SignInOverCode() {
  if (!_busy())
    SignIn(Game::Get<AuthorizationSystem>()->AcceptAuthCodeAsync(_token->text()));
}
void AuthorizationView::ChoosePhoto() {
  if (_busy())
    return;
  Show(Panel::Codes);
  run(SignInOverPhotoAsync());
}
eng::Task<> AuthorizationView::SignInOverPhotoAsync() {
  const std::string file = co_await ChooseImageAsync(*this);
  if (file.empty())
    co_return;
  std::optional<std::string> code;
  if (const auto bytes = eng::readFile(file))
    if (const auto picture = eng::decodePicture(*bytes))
      code = eng::readQrCode(*picture);
  if (code)
    SignIn(Game::Get<AuthorizationSystem>()->AcceptAuthCodeAsync(*code));
  else
    _message = "QR code not recognized";
}
}  // namespace Quarnel::Menu
