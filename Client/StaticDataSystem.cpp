#include "Client/StaticDataSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"

namespace Quarnel::Client {
void StaticDataSystem::OnInit() {
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (authorized)
      Refresh();
  });
}
Task<> StaticDataSystem::RefreshAsync() {
  auto stars = Backend().Common().ClientGetStarsAsync();  // all three side by side
  auto boosters = Backend().Common().ClientGetBoostersAsync();
  auto staticData = Backend().Common().ClientGetStaticDataAsync();
  _allStars = ItemsOf((co_await std::move(stars))->Content);
  _allBoosters = ItemsOf((co_await std::move(boosters))->Content);
  _clientStaticData = *co_await std::move(staticData);
  Ready = true;
}
Decimal StaticDataSystem::GetBoosterCost(BoosterType boosterType) const {
  const auto found = std::ranges::find(_allBoosters, boosterType, &BoosterItem::Type);
  return found == _allBoosters.end() ? 0 : found->Price;
}
}  // namespace Quarnel::Client
