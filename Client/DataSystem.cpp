#include "Client/DataSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UserEventSystem.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
void DataSystem::OnInit() {
  on(Game::Get<UserEventSystem>()->Connected, [this](bool connected) {
    if (connected)
      Refresh();
    else if (_whenCut == WhenCut::DropsReload)
      StopLoading();
  });
  on(Game::Get<UserEventSystem>()->CannotConnect, [this](const std::exception_ptr& why) {
    if (!IsLoading())
      TellFailure(why);
  });
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (authorized)
      return;
    Forget();
    fetches.clear();
    owned.cancel();
    Clear();
  });
  on(Game::Get<UserEventSystem>()->Events, [this](const UserEvent& event) {
    if (!std::ranges::count(_follows, event.Event))
      return;
    Changed();
    OnUserEvent(event);
  });
}
void DataSystem::Refresh() {
  fetches.clear();
  LoadingSystem::Refresh();
}
Task<> DataSystem::RefreshSoonAsync() {
  co_await eng::realDelay(5);
  Refresh();
}
}  // namespace Quarnel::Client
