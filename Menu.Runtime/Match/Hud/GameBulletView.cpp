#include "Menu.Runtime/Match/Hud/GameBulletView.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"

namespace Quarnel::Menu {
CLASS(GameBulletView, eng::Component) { c.field("_bulletRepository", &Self::_bulletRepository); }
void GameBulletView::display() {
  const auto tank = battleDataModel().LocalPlayer();
  const int booster = tank ? static_cast<int>(tank->TankBonuses().tankBuster()) : 0;
  const auto bullet = _bulletRepository->GetBulletByType(Api::BoosterType(booster));  // the numbers are the same
  _iconImage->object().setActive(bullet.has_value());
  if (bullet)
    _iconImage->picture = bullet->icon;
}
}  // namespace Quarnel::Menu
