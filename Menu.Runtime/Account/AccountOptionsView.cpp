// The settings' page of the account: by which ways one can sign in to it, and which can be added.
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/UntilAnswered.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/AddEmailAuthView.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
class LoginMethodView : public eng::Component {  // one of the ways
  DESCRIBED(LoginMethodView)
 public:
  void SetButtonState(bool added, bool canAdd);  // neither: it isn't seen

 private:
  eng::Part<eng::SceneObject> _add{this, "add"}, _added{this, "added"};
};

// Clicks and answers change `_showsForm`, `_busy` or the user's data; display() works out from
// these which parts are seen, so the handlers needn't switch them on or off.
class AccountOptionsView : public eng::Component, public IClosedByEscape {
  DESCRIBED(AccountOptionsView)
 protected:
  void created() override;
  void display() override;
  void becameInactive() override;
  bool CloseLatest() override;

 private:
  void OnEmailAddClick();
  void OnBackClick() { _showsForm = false; }
  void OnGooglePlayAddClick();
  void OnSignInWithAppleAddClick();
  eng::Task<> WaitAsync(const char* method, eng::Task<> adding);
  Busy _busy;
  // The wish to see the form; display() still hides it once the account has an email.
  eng::Property<bool> _showsForm;
  eng::Part<LoginMethodView> _email{this, "by-email"}, _googlePlay{this, "by-games"}, _apple{this, "by-apple"};
  eng::Part<eng::Label> _emailText{this, "by-email/about"};
  eng::Part<AddEmailAuthView> _addEmailAuthView{this, "form"};
  eng::Part<eng::SceneObject> _wideScene{this, "wide-scene"}, _narrowScene{this, "narrow-scene"},
      _waitBlock{this, "waits"};
  eng::Part<eng::Layout> _ways{this, "ways"};
};

using Client::AuthorizationSystem, Client::Game;

CLASS(LoginMethodView, eng::Component) {}
CLASS(AccountOptionsView, eng::Component) {
  c.operation<&Self::OnEmailAddClick>("OnEmailAddClick").operation<&Self::OnBackClick>("OnBackClick");
  c.operation<&Self::OnGooglePlayAddClick>("OnGooglePlayAddClick");
  c.operation<&Self::OnSignInWithAppleAddClick>("OnSignInWithAppleAddClick");
}

void LoginMethodView::SetButtonState(bool added, bool canAdd) {
  // A way that has been added shows that mark alone, even when `canAdd` is true as well.
  object().setActive(added || canAdd);
  _add->setActive(canAdd && !added);
  _added->setActive(added);
}

void AccountOptionsView::created() {
  on(_addEmailAuthView->submitted, [this] { run(WaitAsync("email", _addEmailAuthView->AddAuthEmailAsync())); });
}
static bool Has(const char* method) {
  // The answer is also false while there is no user or no list of methods.
  const auto user = Game::Get<Client::GarageSystem>()->User();
  return user && user->LoginMethods && std::ranges::count(*user->LoginMethods, Api::Text(method)) > 0;
}
void AccountOptionsView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  // The form takes the place of the ways, so they are off while it shows. Games appear if already
  // added or if IsAvailable() says so; Apple appears only if already added.
  const bool form = _showsForm() && !Has("email"),
             games = !form && (Has("gpg") || eng::the<GooglePlayGames>().IsAvailable()), apple = !form && Has("apple");
  _email->SetButtonState(!form && Has("email"), !form);
  _googlePlay->SetButtonState(games && Has("gpg"), games);
  _apple->SetButtonState(apple, false);
  _addEmailAuthView->object().setActive(form);
  // Email always counts: with games but not Apple this is 1 + 1 + 0 = 2, and the narrow scene
  // shows. An open form leaves 1, hence the wide scene.
  const int ways = 1 + games + apple;
  _wideScene->setActive(ways == 1);
  _narrowScene->setActive(ways == 2);
  // Cleared before measuring, so that the width set last time doesn't bear on wantedSize().
  _ways->width = eng::Layout::kNone;  // three take all the room
  if (ways < 3)
    _ways->width = _ways->wantedSize().x;
  const std::string email = user ? user->Email.value_or("") : "";
  _emailText->text =
      !email.empty() ? email : LocalizationManager::Translate("Add one, and you can sign in\non other devices too");
  _addEmailAuthView->waits = _busy();
  // An open form is told of the wait itself, so the page's own block stays off then.
  _waitBlock->setActive(_busy() && !form);
  if (auto* settings = object().getAbove<SettingsView>())
    settings->FormIsOpen = form;
}
void AccountOptionsView::becameInactive() {
  // Takes back what display() last told the settings, which may still be that the form is open.
  if (auto* settings = object().getAbove<SettingsView>())
    settings->FormIsOpen = false;
}

void AccountOptionsView::OnEmailAddClick() {
  _showsForm = true;
  _addEmailAuthView->FocusFirst();
}
bool AccountOptionsView::CloseLatest() {
  // Read from the object before the wish is dropped: true only if the form was switched on.
  const bool wasOpen = _addEmailAuthView->object().activeSelf();
  _showsForm = false;
  return wasOpen;
}

// The ways of adding all run through here. The task goes along with two helpers: one reads the
// garage anew, the other checks whether the account now has the method. Success closes the form; a
// failure leaves it as it is, shows a message and is thrown on. `method` is kept as a pointer, so
// it must outlive the wait, as a literal does.
eng::Task<> AccountOptionsView::WaitAsync(const char* method, eng::Task<> adding) {
  try {
    co_await _busy.During(Client::SendOnceAsync(
        std::move(adding), [] { return Game::Get<Client::GarageSystem>()->ReadAnewAsync({}); },
        [method] { return Has(method); }));
    _showsForm = false;
  } catch (const std::exception&) {
    PopupManager::Instance().Show({.Message = "Failed"});
    throw;
  }
}
void AccountOptionsView::OnGooglePlayAddClick() {
  // The lambda is gone once this statement ends, while its coroutine may still be waiting, so it
  // must capture nothing.
  run(WaitAsync("gpg", []() -> eng::Task<> {
    const std::string code = co_await SignInByGooglePlayGames::GetAuthCodeAsync();
    co_await Game::Get<AuthorizationSystem>()->AddGpgAuthAsync(code);
  }()));
}
void AccountOptionsView::OnSignInWithAppleAddClick() {
  run(WaitAsync("apple", []() -> eng::Task<> {
    const auto request = co_await SignInWithAppleManager::Instance().GetRequestAsync();
    co_await Game::Get<AuthorizationSystem>()->AddSignInWithAppleAuthAsync(request);
  }()));
}
}  // namespace Quarnel::Menu
