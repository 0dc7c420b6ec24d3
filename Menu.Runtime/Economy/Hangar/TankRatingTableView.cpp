#include "Menu.Runtime/Economy/Hangar/TankRatingTableView.h"
#include <cmath>
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(TankRatingTableRowView, eng::Component) {}
CLASS(TankRatingTableView, eng::Component) { c.field("_row", &Self::_row); }

void TankRatingTableRowView::Setup(const std::string& rankSprite, int rangeMin, std::optional<int> rangeMax,
                                   float bonus) {
  _rankImage->picture = rankSprite;
  _rangeText->text = rangeMax ? fmt::format("{}-{}", rangeMin, *rangeMax) : fmt::format("{}+", rangeMin);
  _bonusText->text = fmt::format("{}%", std::nearbyint(bonus * 100));  // halves go to the even neighbour
}
void TankRatingTableView::Setup(const std::vector<Api::RatingScalePair>& rankRatings) {
  SetActiveComponentsCount(_rows, *_row, object(), rankRatings.size(), [](const auto&) {});
  for (std::size_t i = 0; i < rankRatings.size(); ++i) {
    const bool isLast = i + 1 == rankRatings.size();
    _rows[i]->Setup(_rankViewRepository->GetRankSprite(static_cast<int>(i)), rankRatings[i].Rating,
                    isLast ? std::nullopt : std::optional<int>(rankRatings[i + 1].Rating), rankRatings[i].Scale);
  }
}
}  // namespace Quarnel::Menu
