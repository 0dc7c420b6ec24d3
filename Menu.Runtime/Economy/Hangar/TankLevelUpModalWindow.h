#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Reactive/Shared.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
// Offers the levels that the tank has earned. Ends when the window has closed, at once when there are none.
eng::Task<> ShowLevelUpDialogAsync(eng::Shared<Api::TankDto> tank);

class TankLevelUpModalWindow : public ModalWindow {
  DESCRIBED(TankLevelUpModalWindow)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank) { _tankId = tank->UniqueId; }

 protected:
  void created() override;
  void display() override;

 private:
  int Chosen(const std::vector<Api::TankLevelUpCostDto>& costs) const;  // a level
  void LevelUp();
  Api::Text _tankId;
  eng::Property<int> _level;  // where the slider stands
  eng::Part<eng::Slider> _upSlider{this, "slider"};
  eng::Part<eng::SceneObject> _multipleBlock{this, "several"};
  eng::Part<eng::Label> _upCountText{this, "count"}, _levelText{this, "level"}, _pointsText{this, "points"},
      _efficiencyText{this, "efficiency"};
  eng::Part<BuyButton> _levelUpButton{this, "buy"};
};
}  // namespace Quarnel::Menu
