// The ranks of tanks: from which rating on each is reached, and what it adds to the reward.
#pragma once
#include "Api/Records/StaticData.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"

namespace Quarnel::Menu {
class TankRatingTableRowView : public eng::Component {
  DESCRIBED(TankRatingTableRowView)
 public:
  // Without a `rangeMax` it is the highest rank. `bonus` is a share: 0.05 is 5 %.
  void Setup(const std::string& rankSprite, int rangeMin, std::optional<int> rangeMax, float bonus);

 private:
  eng::Part<eng::Image> _rankImage{this, "rank"};
  eng::Part<eng::Label> _rangeText{this, "range"}, _bonusText{this, "bonus"};
};

class TankRatingTableView : public eng::Component {
  DESCRIBED(TankRatingTableView)
 public:
  void Setup(const std::vector<Api::RatingScalePair>& rankRatings);

 private:
  const eng::Template* _row = nullptr;  // set by the template
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
  std::vector<eng::Ref<TankRatingTableRowView>> _rows;
};
}  // namespace Quarnel::Menu
