#pragma once
#include "GameServer/Tanks/NetworkTankComponent.h"

namespace Quarnel::GameServer {
class NetworkBullet;

class NetworkTankShooting : public NetworkTankComponent {
  DESCRIBED(NetworkTankShooting)
 public:
  void Fire();        // asks for a shot; it falls when the gun is ready
  void FireHandle();  // by the tank, every frame before it moves
  void SetRateOfFire(float value, eng::Vec2 minMax);
  bool ReadyToFire() const { return _timeDelayBetweenShooting() <= 0; }
  float DelayBetweenShooting() const { return _delayBetweenShooting(); }
  float TimeDelayBetweenShooting() const { return _timeDelayBetweenShooting(); }
  int ShotCounter() const { return _shotCounter; }  // on the server
  Point GetShootPoint() const;
  eng::Event<int> onShot;  // how many bullets; in every process, once

 private:
  void ServerFire();
  NetworkBullet& CreateBullet(const eng::Vec3& position, float angle);
  eng::Vec3 BulletStart() const;
  bool IsFreeWay(const eng::Vec3& to) const;  // for a bullet, from the muzzle on
  void shotSeen(int count);

  // Set by the template:
  eng::Ref<eng::SceneObject> fireStartPoint;
  float bulletSpeed = 10;  // units a second
  const eng::Template* _bulletTemplate = nullptr;

  eng::Sync<bool> _isFire;
  eng::Sync<float> _timeDelayBetweenShooting, _delayBetweenShooting;  // seconds
  eng::ClientCall<int> OnShot;
  int _shotCounter = 0;
};
}  // namespace Quarnel::GameServer
