#include "Client/DataSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UntilAnswered.h"
#include "Client/UserEventSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
static constexpr double kSoon = 5;  // seconds until all is read anew

void DataSystem::OnInit() {
  on(Game::Get<UserEventSystem>()->Connected, [this](bool connected) {
    const bool keepsPausing = HasOftenFailed() && IsLoading();
    if (connected && keepsPausing)
      Changed();  // since then: a reply that is under way is too old
    else if (connected)
      Refresh();
    else if (_whenCut == WhenCut::DropsReload && !keepsPausing)
      StopLoading();
  });
  on(eng::the<eng::ApplicationServices>().focusChanged, [this](bool isBack) {
    if (isBack)  // the player wants to see something now
      ForgetFailures();
  });
  on(Game::Get<UserEventSystem>()->CannotConnect, [this](const std::exception_ptr& why) {
    if (!IsLoading())
      TellFailure(why);
  });
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (authorized)
      return;
    Forget();
    _fetches.clear();
    owned.cancel();
    Clear();
  });
  on(Game::Get<UserEventSystem>()->Events, [this](const UserEvent& event) {
    if (!std::ranges::count(_follows, event.Event))
      return;
    if (event.Event != UserEventType::Connected)  // the reload that it has started is newer
      Changed();
    OnUserEvent(event);
  });
}
void DataSystem::Refresh() {
  _fetches.clear();
  LoadingSystem::Refresh();
}
void DataSystem::Fetch(const std::string& what, std::function<Task<>()> ask) {
  _fetches[what] = UntilAnswered(std::move(ask));
}
static Task<> OnlyWait() { co_return; }  // for an event that is under way
Task<> DataSystem::WithEvent(Task<> request, std::function<bool()> shows) {
  const int before = _changes;
  const std::exception_ptr failure = co_await FailureOf(std::move(request));
  const bool mayBeHeard = !failure || IsAnswerLost(failure);
  if (mayBeHeard && Game::Get<AuthorizationSystem>()->Authorized())  // still
    owned += RefreshUnlessToldAsync(before);
  if (failure)
    co_await FailUnlessShownAsync(failure, 1, OnlyWait, shows);
}
Task<> DataSystem::EndWithEvent(Task<> request, std::function<bool()> hasEnded) {
  const std::exception_ptr failure = co_await FailureOf(WithEvent(std::move(request), hasEnded));
  if (failure && !(IsAnswer(failure) && co_await ShowsWithinAsync(1, OnlyWait, hasEnded)))
    std::rethrow_exception(failure);
}
Task<> DataSystem::RefreshUnlessToldAsync(int since) {
  co_await eng::realDelay(kSoon);
  if (_changes == since)
    Refresh();
}
Task<> DataSystem::RefreshSoonAsync() {
  co_await eng::realDelay(kSoon);
  Refresh();
}
}  // namespace Quarnel::Client
