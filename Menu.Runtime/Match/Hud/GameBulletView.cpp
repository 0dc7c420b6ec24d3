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

static Api::BoosterType MapToBoosterType(GameServer::GameBulletType bullet) {
  switch (bullet) {
    case GameServer::GameBulletType::ImproveDamage: return Api::BoosterType::ImproveDamage;
    case GameServer::GameBulletType::Microstun: return Api::BoosterType::Microstun;
    case GameServer::GameBulletType::Slowdown: return Api::BoosterType::Slowdown;
    case GameServer::GameBulletType::TransparentBullets: return Api::BoosterType::TransparentBullets;
    default: return Api::BoosterType::None;
  }
}
void GameBulletView::display() {
  const auto tank = battleDataModel().LocalPlayer();
  const auto booster = tank ? tank->TankBonuses().tankBuster() : GameServer::GameBulletType::None;
  const auto bullet = _bulletRepository->GetBulletByType(MapToBoosterType(booster));
  _iconImage->object().setActive(bullet.has_value());
  if (bullet)
    _iconImage->picture = bullet->icon;
}
}  // namespace Quarnel::Menu
