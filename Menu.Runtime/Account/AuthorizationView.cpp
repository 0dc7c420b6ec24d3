// The sign-in screen, and its plate for accounts: signing in by this device, by an e-mail or by a service of the
// system. AuthTokenView is the other plate.
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Account/AuthTokenView.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

namespace Quarnel::Menu {
// Holds no more state than whether the e-mail form is open. The running sign-in, its failure and
// the plate used last belong to AuthorizationViewManager, which AuthTokenView uses too, and
// display() derives the rest from them.
class AuthorizationView : public FrameViewBase {
  DESCRIBED(AuthorizationView)
 protected:
  void created() override;
  void display() override;
  bool CloseLatest() override;

 private:
  using Plate = AuthorizationViewManager::Plate;
  AuthorizationViewManager& SigningIn() const { return *get<AuthorizationViewManager>(); }
  void ShowEmail(bool shows);
  void OnEmailClick() { ShowEmail(true); }
  void OnBackClick() { ShowEmail(false); }
  void SignInByDeviceId();
  void SignInByGames();
  void SignInByApple();
  void SignInByEmail();

  eng::Property<bool> _showsEmail;
  eng::Part<eng::SceneObject> _selectMethodBlock{this, "methods"}, _onlyEmail{this, "only-email"},
      _emailAndGames{this, "email-and-games"}, _signInEmailView{this, "by-email"}, _methodsSay{this, "methods/say"},
      _emailSays{this, "by-email/say"}, _stripes{this, "methods/device/stripes"};
  eng::Part<eng::Button> _device{this, "methods/device"}, _submitEmail{this, "by-email/submit"};
  eng::Part<InputControlView> _emailInput{this, "by-email/email"}, _passwordInput{this, "by-email/password"};
};

using Client::Game;

CLASS(AuthorizationView, FrameViewBase) {
  c.operation<&Self::OnEmailClick>("OnEmailClick").operation<&Self::OnBackClick>("OnBackClick");
  c.operation<&Self::SignInByDeviceId>("SignInByDeviceId").operation<&Self::SignInByGames>("SignInByGames");
  c.operation<&Self::SignInByApple>("SignInByApple").operation<&Self::SignInByEmail>("SignInByEmail");
}

void AuthorizationView::created() {
  // Submitting the e-mail leads on to the password, and submitting that signs in.
  on(_emailInput->field->submitted, [this](const std::string&) { _passwordInput->field->focus(); });
  on(_passwordInput->field->submitted, [this](const std::string&) { SignInByEmail(); });
  for (const auto* input : {&_emailInput, &_passwordInput})
    on((*input)->field->gotFocus, [this] { SigningIn().TurnTo(Plate::Account); });
}
void AuthorizationView::display() {
  const bool email = _showsEmail(), games = eng::the<GooglePlayGames>().IsAvailable();
  _onlyEmail->setActive(!games);
  _emailAndGames->setActive(games);
  _selectMethodBlock->setActive(!email);
  _signInEmailView->setActive(email);

  // Null when the latest way in was a code, so that a refused code shows nothing on this plate.
  const auto failure = SigningIn().FailureOf(Plate::Account);
  Say(*_methodsSay, TextOfSignInFailure(failure));
  Say(*_emailSays, failure ? "Authorization error" : "");  // the reason stands below the password
  _passwordInput->SetErrorMessage(email && failure ? DefaultExceptionHandlerManager::GetExceptionMessage(failure) : "");

  // If codes were used last but their form is closed, Leads() is false and the amber button stays
  // here.
  const bool leads = !get<AuthTokenView>()->Leads();  // one amber button on a screen
  _device->look = _submitEmail->look = eng::lookOf(leads ? "amber" : "raised");
  _stripes->setActive(leads);
}
void AuthorizationView::ShowEmail(bool shows) {
  // Comes first so that the plate counts as used last, which CloseLatest() relies on, and an old
  // failure doesn't greet the player in the form.
  SigningIn().Use(Plate::Account);
  _showsEmail = shows;
  if (shows)
    _emailInput->field->focus();
}
// Undoes one thing for each call: a running sign-in first, then the form used last, then the other
// one. With both forms open and the e-mail used last, the first call closes the e-mail form, the
// second the code form, and the third returns false.
bool AuthorizationView::CloseLatest() {
  const bool emailIsLatest = _showsEmail() && SigningIn().IsUsed(Plate::Account);
  if (SigningIn().IsBusy())
    SigningIn().Cancel();
  else if (!emailIsLatest && get<AuthTokenView>()->CloseLatest())
    return true;
  else if (_showsEmail())
    ShowEmail(false);
  else
    return false;
  return true;
}

static Client::AuthorizationSystem& Authorization() { return *Game::Get<Client::AuthorizationSystem>(); }
void AuthorizationView::SignInByDeviceId() {
  // In a routine the exception lands in the task, where the manager's SignInAsync() catches it.
  // From a plain lambda it would leave SignIn() before there is a task to await.
  SigningIn().SignIn(Plate::Account, []() -> eng::Task<> {  // a routine, since the offline substitute throws at once
    co_await Authorization().AuthOverDeviceIdAsync({.DeviceId = eng::the<eng::ApplicationServices>().deviceId()});
  });
}
void AuthorizationView::SignInByGames() {
  // These routines capture nothing on purpose: the lambda object can be gone when the routine
  // resumes, and its captures with it.
  SigningIn().SignIn(Plate::Account, []() -> eng::Task<> {
    // The code from the games service is fetched inside the same task, so the wait cover spans
    // both steps and a failure of either is shown alike.
    co_await Authorization().SignInOverGpgAsync(co_await SignInByGooglePlayGames::GetAuthCodeAsync());
  });
}
void AuthorizationView::SignInByApple() {
  SigningIn().SignIn(Plate::Account, []() -> eng::Task<> {
    co_await Authorization().AuthOverSignInWithAppleAsync(
        co_await SignInWithAppleManager::Instance().GetRequestAsync());
  });
}
void AuthorizationView::SignInByEmail() {
  // Only the e-mail is trimmed, as spaces may belong to a password. The form's rules from
  // AddEmailAuthView aren't applied; whatever isn't empty goes to the backend.
  const std::string email(eng::trimmed(_emailInput->text())), password = _passwordInput->text();
  if (!email.empty() && !password.empty())
    SigningIn().SignIn(Plate::Account, [&] { return Authorization().SignInOverEmailAsync(email, password); });
}
}  // namespace Quarnel::Menu
