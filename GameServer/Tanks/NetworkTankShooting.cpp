#include "GameServer/Tanks/NetworkTankShooting.h"
#include "Common/MathUtils.h"
#include "Engine/Net/Describe.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Network/NetworkTemplatePool.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
CLASS(NetworkTankShooting, NetworkTankComponent) {
  c.wireName("Quarnel.GameServer.Scripts.Tanks.NetworkTankShooting");

  c.field("fireStartPoint", &Self::fireStartPoint).field("bulletSpeed", &Self::bulletSpeed);
  c.field("_bulletTemplate", &Self::_bulletTemplate);
  c.sync(&Self::_isFire).lazySync(&Self::_timeDelayBetweenShooting).sync(&Self::_delayBetweenShooting);
  c.clientCall<&Self::shotSeen>("OnShot", &Self::OnShot);
}

static constexpr int kPerkShot = 5;           // every fifth one
static constexpr float kSecondBullet = 1.5f;  // units ahead of the first

void NetworkTankShooting::SetRateOfFire(float value, eng::Vec2 minMax) {
  constexpr eng::Vec2 out = TankCharacteristics::RateOfFireMinMaxInGameSec;
  _delayBetweenShooting = Common::MathUtils::Remap(minMax.x, minMax.y, out.x, out.y, value);
}
void NetworkTankShooting::Fire() {
  if (tankStatus().MayDrive())
    _isFire.value = true;  // silently: it is over before the next tick
}
void NetworkTankShooting::FireHandle() {
  if (!tankStatus().IsCanFire())
    return;
  _timeDelayBetweenShooting -= static_cast<float>(eng::Context::current().clock.frameTime);
  if (_isFire() && ReadyToFire() && !tankStatus().IsFreezingFromBonus()) {
    _timeDelayBetweenShooting = _delayBetweenShooting();
    if (isServer())
      ServerFire();
  }
  _isFire.value = false;
}
void NetworkTankShooting::ServerFire() {
  const SuperBonusPerk perk = tank().TankBonuses().TankPerkTypeString();
  const bool perkShot = ++_shotCounter % kPerkShot == 0;
  const eng::Vec3 muzzle = BulletStart();
  const float angle = fireStartPoint->worldAngle();
  CreateBullet(muzzle, angle).IsCritical = perkShot && perk == SuperBonusPerk::SuperCrit;
  int bullets = 1;
  if (perkShot && perk == SuperBonusPerk::DoubleShot) {
    const eng::Vec3 ahead = muzzle - eng::Vec3(eng::turned({1, 0}, angle)) * kSecondBullet;
    CreateBullet(IsFreeWay(ahead) ? ahead : muzzle, angle);  // or it would start behind a wall
    bullets = 2;
  }
  if (!isClient())
    onShot(bullets);  // no client will tell it here
  OnShot(bullets);
}
// The cells of a bullet lie to the right of its point, or below it: so it hits a tank one cell later when it flies left
// or up. It starts that much ahead, or whoever faces right would win more duels.
eng::Vec3 NetworkTankShooting::BulletStart() const {
  const Direction direction = tank().TankMoving().ViewDirection();
  const bool hitsLater = direction == Direction::Left || direction == Direction::Up;
  return fireStartPoint->worldPosition() + (hitsLater ? MapUtils::GetWorldDirectionVector(direction) : eng::Vec3());
}
bool NetworkTankShooting::IsFreeWay(const eng::Vec3& to) const {
  const Direction direction = tank().TankMoving().ViewDirection();
  const NetworkTileMap* map = room().TileMap();
  const Point end = NetworkTileMap::ConvertWorldPositionToMapPoint(to);
  Point at = NetworkTileMap::ConvertWorldPositionToMapPoint(fireStartPoint->worldPosition());
  while (map && NetworkBullet::IsCanMove(*map, NetworkBullet::GetVolumeAtPoint(at, direction))) {
    if (at == end)
      return true;
    at = MapUtils::GetNextPoint(at, direction);
  }
  return false;
}
NetworkBullet& NetworkTankShooting::CreateBullet(const eng::Vec3& position, float angle) {
  auto& pool = eng::the<NetworkTemplatePool>();
  auto& bullet = pool.Get<NetworkBullet>(*_bulletTemplate);
  bullet.object().setWorldPosition(position);
  bullet.object().setWorldAngle(angle);
  bullet.SetGridPoint(NetworkTileMap::ConvertWorldPositionToMapPoint(position));
  bullet.bulletSpeed = bulletSpeed;
  bullet.buster = tank().TankBonuses().tankBuster();
  bullet.SetDirection(tank().TankMoving().ViewDirection());
  bullet.SetTankOwner(&tank());
  room().SpawnObject(bullet);
  bullet.ofThisUse().on(bullet.onRelease, [room = eng::Ref(&room()), of = _bulletTemplate](NetworkBullet::Self_ b) {
    if (room)
      room->UnSpawnObject(*b);
    b->Clear();
    eng::the<NetworkTemplatePool>().Release(*of, b->object());
  });
  return bullet;
}
void NetworkTankShooting::shotSeen(int count) { onShot(count); }
Point NetworkTankShooting::GetShootPoint() const { return tank().GridPoint(); }
}  // namespace Quarnel::GameServer
