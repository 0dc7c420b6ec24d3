#pragma once
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
std::string DamageText(int damage);  // in thousandths: 12345 is "12.3"

class PlayerDamageLabel : public BattleDataModelViewBase {  // all damage that the own tank has done
  DESCRIBED(PlayerDamageLabel)
 protected:
  void display() override;

 private:
  eng::Part<eng::Label> countDamageLabel{this, "damage"};
};
}  // namespace Quarnel::Menu
