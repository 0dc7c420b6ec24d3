#pragma once
#include "Menu.Runtime/Economy/Hangar/TankRatingTableView.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class TankRatingModalWindow : public ModalWindow {
  DESCRIBED(TankRatingModalWindow)
 public:
  void Setup(const std::vector<Api::RatingScalePair>& rankRatings) { _table->Setup(rankRatings); }

 private:
  eng::Part<TankRatingTableView> _table{this, "table"};
};

struct TankRatingModalDialogManager {  // explains the ranks, in a window that closes with its owner
  static eng::Task<std::string> ShowAsync(eng::Component& owner);
};
}  // namespace Quarnel::Menu
