// A bomb that lies on the map. It explodes after its time, or when its owner wants it; three hits remove it.
#pragma once
#include "GameServer/Rooms/NetworkRoomObject.h"
#include "GameServer/Tanks/Damage.h"

namespace Quarnel::GameServer {
class NetworkBombOnMap : public NetworkRoomObject, public ITakeDamage {
  DESCRIBED(NetworkBombOnMap)
 public:
  using Self_ = eng::Ref<NetworkBombOnMap>;
  float countdownDetonation = 10;         // seconds; a template may change it
  float countHitsToDestroyBomb = 3;       // a template may change it
  eng::Sync<double> placeAt, detonateAt;  // the match's time
  NetworkTank* TankOwner() const { return _tankOwner.get(); }
  void Setup(NetworkTank* tankOwner);
  void Detonate();
  void Release() override;  // tells its maker, which takes it away
  bool OnHitDamage(IDamageHitHandle& hit) override;
  eng::Event<Self_> onRelease, onDetonate;
  Point Size() const override { return {2, 2}; }
  Point VolumeOffset() const override { return {-1, -1}; }
  void Clear() override;

 protected:
  void update() override;

 private:
  void detonated();
  eng::ClientCall<> RpcOnDetonate;
  eng::Ref<NetworkTank> _tankOwner;
  int _currentHitsFromBullet = 0;
  bool _detonated = false;
};
}  // namespace Quarnel::GameServer
