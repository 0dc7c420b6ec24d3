/*
 * Runs one sign-in at a time for both plates and remembers how it ended. SignIn() clears the old
 * failure and starts WaitAsync(), which sets a timer for the way out and awaits SignInAsync();
 * that one awaits the given way, prepares the menu and leads on, or stores the exception.
 * display() shows the cover and its parts from that state.
 */
#include "Menu.Runtime/Account/AuthorizationViewManager.h"
#include "Api/Client/ApiResponse.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Http/Http.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Focus.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

namespace Quarnel::Menu {
CLASS(AuthorizationViewManager, eng::Component) { c.operation<&Self::Cancel>("Cancel"); }

void AuthorizationViewManager::display() {
  _blockScreen->setActive(_busy());
  _cancel->setActive(_patience() != Patience::Fresh);
  _network->setActive(_patience() == Patience::Network);
}
void AuthorizationViewManager::Use(Plate plate) {
  _failure = nullptr;
  _used = plate;
  _asked = plate;
}
// The way is called before this returns and isn't kept. A call while busy changes nothing, not
// even the failure or the plate.
void AuthorizationViewManager::SignIn(Plate plate, const std::function<eng::Task<>()>& way) {
  if (_busy())
    return;
  Use(plate);
  _signingIn = untilDestroyed(WaitAsync(way()));
}
eng::Task<> AuthorizationViewManager::WaitAsync(eng::Task<> way) {
  const eng::Ref<eng::Selectable> before(eng::the<eng::Focus>().focused());
  // An earlier attempt leaves its last value behind, so without this the way out would show at
  // once.
  _patience = Patience::Fresh;
  _takesLong = TellIfItTakesLongAsync();
  co_await _busy.During(SignInAsync(std::move(way)));
  if (before && before->active())  // a refused text can be corrected at once
    before->focus();
}
// The delays add up: the way out comes after 3, the network hint after 3 + 7 = 10, and display()
// keeps the way out beside it.
eng::Task<> AuthorizationViewManager::TellIfItTakesLongAsync() {
  co_await eng::realDelay(3);
  _patience = Patience::MayCancel;
  co_await eng::realDelay(7);
  _patience = Patience::Network;
}
void AuthorizationViewManager::Cancel() {
  _signingIn.cancel();
  // The backend may have let the player in while the menu was still being prepared; cancelling
  // then has to undo that too.
  if (auto* authorization = Client::Game::Get<Client::AuthorizationSystem>(); authorization->Authorized())
    authorization->Logout();
}
eng::Task<> AuthorizationViewManager::SignInAsync(eng::Task<> way) {
  eng::Latest held;  // so that this ends at once when it is cancelled, though the request can't be called back
  held = way;
  // The steps after signing in are covered as well, so a failing PrepareAsync() is shown as a
  // failed sign-in.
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
    _failure = std::current_exception();
  }
}

std::string TextOfSignInFailure(const std::exception_ptr& failure) {
  constexpr int kForbidden = 403;  // such as a ban
  if (!failure)
    return "";
  try {
    std::rethrow_exception(failure);
  } catch (const Api::ApiException& refusal) {
    // Any other code leaves the try, as the handlers below aren't tried again, and ends in the
    // general text: 401 gives "Authorization error", 403 its own message.
    if (refusal.ErrorCode == kForbidden)
      return DefaultExceptionHandlerManager::GetExceptionMessage(failure);
  } catch (const SignInProblem& problem) {
    return problem.what();
  } catch (const eng::HttpError&) {
    return DefaultExceptionHandlerManager::GetExceptionMessage(failure);
  } catch (const std::exception&) {
  }
  return "Authorization error";
}
void Say(eng::SceneObject& line, const std::string& message) {
  line.setActive(!message.empty());
  // Translated here, so the literals above are passed on as they are.
  line.find("message")->get<eng::Label>()->text = LocalizationManager::Translate(message);
}
}  // namespace Quarnel::Menu
