#pragma once
#include "Engine/Ui/Image.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"
#include "Menu.Runtime/Shared/BulletRepository.h"

namespace Quarnel::Menu {
class GameBulletView : public BattleDataModelViewBase {  // the booster of the own bullets, if there is one
  DESCRIBED(GameBulletView)
 protected:
  void display() override;

 private:
  eng::Part<eng::Image> _iconImage{this, "bullet"};
  const BulletRepository* _bulletRepository = nullptr;  // set by the template
};
}  // namespace Quarnel::Menu
