#include "Client/StaticDataSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
void StaticDataSystem::OnInit() {
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) { authorized ? Refresh() : StopLoading(); });
}
Task<> StaticDataSystem::RefreshAsync() {
  for (bool isFirst = true;; isFirst = false) {
    try {
      co_return co_await LoadAllAsync();
    } catch (const std::exception& e) {
      if (isFirst)
        eng::logError("The static data can't be loaded: {}", e.what());
      TellFailure(std::current_exception());
    }
    co_await eng::realDelay(5);
  }
}
Task<> StaticDataSystem::LoadAllAsync() {
  co_await both(both(LoadStarsAsync(), LoadBoostersAsync()), LoadStaticDataAsync());
  Ready = true;
}
Task<> StaticDataSystem::LoadStarsAsync() {
  _allStars = ItemsOf((co_await Backend().Common().ClientGetStarsAsync())->Content);
}
Task<> StaticDataSystem::LoadBoostersAsync() {
  _allBoosters = ItemsOf((co_await Backend().Common().ClientGetBoostersAsync())->Content);
}
Task<> StaticDataSystem::LoadStaticDataAsync() {
  _clientStaticData = *co_await Backend().Common().ClientGetStaticDataAsync();
}
Decimal StaticDataSystem::GetBoosterCost(BoosterType boosterType) const {
  const auto all = _allBoosters();
  const auto found = std::ranges::find(all, boosterType, &BoosterItem::Type);
  return found == all.end() ? 0 : found->Price;
}
}  // namespace Quarnel::Client
