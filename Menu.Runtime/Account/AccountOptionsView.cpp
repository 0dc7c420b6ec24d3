// The settings' page of the account: by which ways one can sign in to it, and which can be added.
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Account/AddEmailAuthView.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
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
  eng::Task<> OnEmailAddExecuteAsync();
  eng::Task<> WaitAsync(eng::Task<> adding);
  Busy _busy;
  eng::Property<bool> _showsForm;
  eng::Part<LoginMethodView> _email{this, "by-email"}, _googlePlay{this, "by-games"}, _apple{this, "by-apple"};
  eng::Part<eng::Label> _emailText{this, "by-email/about"};
  eng::Part<AddEmailAuthView> _addEmailAuthView{this, "form"};
  eng::Part<eng::SceneObject> _scene{this, "scene"}, _waitBlock{this, "waits"};
  eng::Part<eng::Panes> _panes{this, "panes"};
  eng::Part<eng::Layout> _ways{this, "panes/ways"};
  eng::Part<eng::Image> _tank{this, "scene/tank"};
};

using Client::AuthorizationSystem, Client::Game;

CLASS(LoginMethodView, eng::Component) {}
CLASS(AccountOptionsView, eng::Component) {
  c.operation<&Self::OnEmailAddClick>("OnEmailAddClick").operation<&Self::OnBackClick>("OnBackClick");
  c.operation<&Self::OnGooglePlayAddClick>("OnGooglePlayAddClick");
  c.operation<&Self::OnSignInWithAppleAddClick>("OnSignInWithAppleAddClick");
}

void LoginMethodView::SetButtonState(bool added, bool canAdd) {
  object().setActive(added || canAdd);
  _add->setActive(canAdd && !added);
  _added->setActive(added);
}

void AccountOptionsView::created() {
  on(_addEmailAuthView->submitted, [this] { run(OnEmailAddExecuteAsync()); });
}
void AccountOptionsView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  const auto has = [&](const char* method) {
    return user && user->LoginMethods && std::ranges::count(*user->LoginMethods, Api::Text(method)) > 0;
  };
  const bool form = _showsForm(), games = !form && (has("gpg") || eng::the<GooglePlayGames>().IsAvailable()),
             apple = !form && has("apple");
  _email->SetButtonState(!form && has("email"), !form);
  _googlePlay->SetButtonState(games && has("gpg"), games);
  _apple->SetButtonState(apple, false);
  constexpr float kWay = 600, kGap = 24;  // as the template has them
  const int ways = 1 + games + apple;
  _scene->setActive(ways < 3);
  _ways->width = ways < 3 ? static_cast<float>(ways) * (kWay + kGap) - kGap : eng::Layout::kNone;
  _panes->gap = ways > 1 ? kGap : 40;
  _tank->size = ways > 1 ? 400 : 470;
  const std::string email = user ? user->Email.value_or("") : "";
  _emailText->text = !email.empty() ? email : "Add one, and you can sign in\non other devices too";
  _addEmailAuthView->object().setActive(form);
  _addEmailAuthView->waits = _busy();
  _waitBlock->setActive(_busy() && !form);
  if (auto* settings = object().getAbove<SettingsView>())
    settings->FormIsOpen = form;
}
void AccountOptionsView::becameInactive() {
  if (auto* settings = object().getAbove<SettingsView>())
    settings->FormIsOpen = false;
}

void AccountOptionsView::OnEmailAddClick() {
  _showsForm = true;
  _addEmailAuthView->FocusFirst();
}
bool AccountOptionsView::CloseLatest() {
  const bool wasOpen = _showsForm();
  _showsForm = false;
  return wasOpen;
}

eng::Task<> AccountOptionsView::WaitAsync(eng::Task<> adding) {
  try {
    co_await _busy.During(std::move(adding));
  } catch (const std::exception&) {
    PopupManager::Instance().Show({.Message = "Failed"});
    throw;
  }
}
eng::Task<> AccountOptionsView::OnEmailAddExecuteAsync() {
  co_await WaitAsync(_addEmailAuthView->AddAuthEmailAsync());
  _showsForm = false;
}
void AccountOptionsView::OnGooglePlayAddClick() {
  run(WaitAsync([]() -> eng::Task<> {
    const std::string code = co_await SignInByGooglePlayGames::GetAuthCodeAsync();
    co_await Game::Get<AuthorizationSystem>()->AddGpgAuthAsync(code);
  }()));
}
void AccountOptionsView::OnSignInWithAppleAddClick() {
  run(WaitAsync([]() -> eng::Task<> {
    const auto request = co_await SignInWithAppleManager::Instance().GetRequestAsync();
    co_await Game::Get<AuthorizationSystem>()->AddSignInWithAppleAuthAsync(request);
  }()));
}
}  // namespace Quarnel::Menu
