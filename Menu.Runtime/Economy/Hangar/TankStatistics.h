#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Economy/Hangar/TankStatisticView.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"

namespace Quarnel::Menu {
// The record of a tank, of each kind of battle that it may fight: <object use="menu/economy/tank-record.xml"/>.
class TankStatistics : public eng::Component {
  DESCRIBED(TankStatistics)
 public:
  void Setup(const Api::TankDto& tank);

 private:
  void created() override;
  eng::Part<TankStatisticView> _experienceBattle{this, "experience"}, _treasureBattle{this, "treasure"},
      _fastMatch{this, "fast"};
  eng::Part<eng::SceneObject> _rating{this, "rating"};
  eng::Part<eng::Image> _rankImage{this, "rank"};
  eng::Part<eng::Label> _ratingText{this, "value"};
  eng::Part<eng::Button> _rankHelp{this, "help"};
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
};
}  // namespace Quarnel::Menu
