#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Image.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"
#include "Menu.Runtime/Shared/BulletRepository.h"

namespace Quarnel::Menu {
class GameBulletView : public BattleDataModelViewBase {  // the booster of the own bullets, if there is one
  DESCRIBED(GameBulletView)
 protected:
  void display() override;

 private:
  eng::Part<eng::Image> _iconImage{this, "bullet"};
  eng::Asset<BulletRepository> _bulletRepository{this, "ui/bullets.xml"};
};

CLASS(GameBulletView, eng::Component) {}
void GameBulletView::display() {
  const auto tank = battleDataModel().LocalPlayer();
  const int booster = tank ? static_cast<int>(tank->TankBonuses().tankBuster()) : 0;
  const auto bullet = _bulletRepository->GetBulletByType(Api::BoosterType(booster));  // the numbers are the same
  _iconImage->object().setActive(bullet.has_value());
  if (bullet)
    _iconImage->picture = bullet->icon;
}
}  // namespace Quarnel::Menu
