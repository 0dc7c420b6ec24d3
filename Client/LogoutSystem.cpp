#include "Client/LogoutSystem.h"
#include "Api/Client/ApiResponse.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UserEventSystem.h"

namespace Quarnel::Client {
void LogoutSystem::OnInit() {
  on(Game::Get<UserEventSystem>()->Events, [this](const UserEvent& event) {
    if (event.Event != UserEventType::Logout)
      return;
    const auto* payload = Payload<UserEventDataLogout>(event);
    SignOut(payload ? Shared(*payload) : nullptr);
  });
  on(Game::Get<UserEventSystem>()->CannotConnect, [this](const std::exception_ptr&) {
    if (!_check.running())
      _check = CheckTokensAsync();
  });
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (!authorized)
      _check.cancel();  // its refusal would sign out a player who has just done so, or the next one
  });
  on(Game::Get<UserEventSystem>()->Connected, [this](bool connected) {
    if (connected)
      _pause = {};
  });
}
void LogoutSystem::SignOut(Shared<UserEventDataLogout> reason) {
  Game::Get<AuthorizationSystem>()->Logout();
  LogoutChannel(std::move(reason));
}
template <class T>
static Task<bool> IsRefused(Task<T> request) {
  try {
    co_await std::move(request);
  } catch (const ApiException& e) {
    co_return e.IsRefusal();
  } catch (const std::exception&) {  // there is no answer now: the next failure asks again
  }
  co_return false;
}
// Events can't be opened, and don't tell why.
Task<> LogoutSystem::CheckTokensAsync() {
  if (co_await IsRefused(Backend().Game().ProfileGetAsync()) &&
      co_await IsRefused(Game::Get<AuthorizationSystem>()->RefreshTokenAsync()))
    SignOut(nullptr);
  else
    co_await _pause();
}
}  // namespace Quarnel::Client
