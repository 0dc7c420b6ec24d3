// The armour of the own tank: a column beside the battlefield, and the number.
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/Plate.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class PlayerLiveHp : public BattleDataModelViewBase {
  DESCRIBED(PlayerLiveHp)
 public:
  static float Share(int currentArmor, int armor);  // from 0 to 1
 protected:
  void display() override;  // keeps what it showed last when the tank is gone
 private:
  void UpdateState(int currentArmor, int armor);
  eng::Part<eng::Plate> _fillLine{this, "armour-line"}, _lossLine{this, "loss-line"};
  eng::Part<eng::Image> _icon{this, "armour-icon"};
  eng::Part<eng::Label> _value{this, "armour"};
  eng::TweenSlot _loss;
};
}  // namespace Quarnel::Menu
