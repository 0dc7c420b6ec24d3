#include "Client/StaticDataSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UntilAnswered.h"
#include "Client/UserEventSystem.h"

namespace Quarnel::Client {
void StaticDataSystem::OnInit() {
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) { authorized ? Refresh() : StopLoading(); });
  on(Game::Get<UserEventSystem>()->Connected, [this](bool connected) {
    if (connected && !Ready() && !IsLoading())  // a refusal has ended it
      Refresh();
  });
}
Task<> StaticDataSystem::RefreshAsync() {
  const auto stars = Backend().Common().ClientGetStarsAsync();  // all side by side
  const auto boosters = Backend().Common().ClientGetBoostersAsync();
  const auto staticData = Backend().Common().ClientGetStaticDataAsync();
  FailureOf(WithoutResult(boosters)).forget();  // the first failure speaks for all
  FailureOf(WithoutResult(staticData)).forget();
  _allStars = ItemsOf((co_await stars)->Content);
  _allBoosters = ItemsOf((co_await boosters)->Content);
  _clientStaticData = *co_await staticData;
  Ready = true;
}
Decimal StaticDataSystem::GetBoosterCost(BoosterType boosterType) const {
  const auto all = _allBoosters();
  const auto found = std::ranges::find(all, boosterType, &BoosterItem::Type);
  return found == all.end() ? 0 : found->Price;
}
}  // namespace Quarnel::Client
