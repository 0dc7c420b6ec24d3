#include "Menu.Runtime/Economy/Hangar/TankStatistics.h"
#include "Menu.Runtime/Economy/Hangar/TankRatingModalDialogManager.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(TankStatistics, eng::Component) {}
void TankStatistics::created() {
  on(_rankHelp->click, [this] { TankRatingModalDialogManager::ShowAsync(*this).forget(); });
}
void TankStatistics::Setup(const Api::TankDto& tank) {
  const std::tuple<TankStatisticView&, bool, const Api::Optional<Api::TankStatisticDto>&> battles[] = {
      {*_experienceBattle, !tank.IsFree, tank.FmStats},
      {*_treasureBattle, !tank.IsFree, tank.RftStats},
      {*_fastMatch, tank.IsFree, tank.FmFreeStats}};
  for (const auto& [view, isOpen, stats] : battles) {
    view.object().setActive(isOpen);
    view.Setup(stats.value_or(Api::TankStatisticDto()));
  }
  _rating->setActive(!tank.IsFree);
  _rankImage->picture = _rankViewRepository->GetRankSprite(tank.Rank);
  _ratingText->text = ToStringFormat(tank.Rating);
}
}  // namespace Quarnel::Menu
