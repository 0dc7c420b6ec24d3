#include "GameServer/Bonuses/NetworkBombOnMap.h"
#include "Engine/Net/Describe.h"
#include "Engine/Net/NetClient.h"
#include "GameServer/Network/ServerOnly.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
CLASS(NetworkBombOnMap, NetworkRoomObject) {
  c.wireName("Quarnel.GameServer.Scripts.RoomScripts.Bonus.Bonuses.ManualBonuses.Mine.NetworkBombOnMap");

  c.field("countdownDetonation", &Self::countdownDetonation);
  c.field("countHitsToDestroyBomb", &Self::countHitsToDestroyBomb);
  c.sync(&Self::placeAt).sync(&Self::detonateAt);
  c.clientCall<&Self::detonated>("RpcOnDetonate", &Self::RpcOnDetonate);
}

void NetworkBombOnMap::Setup(NetworkTank* tankOwner) {
  if (!IsServerActive("NetworkBombOnMap.Setup"))
    return;
  _tankOwner = tankOwner;
  placeAt = eng::netTime();
  detonateAt = placeAt() + countdownDetonation;
}
void NetworkBombOnMap::update() {
  if (isServer() && !_detonated && eng::netTime() >= detonateAt())
    Detonate();
}
void NetworkBombOnMap::Detonate() {
  if (!IsServerActive("NetworkBombOnMap.Detonate") || _detonated || !isServer())
    return;
  _detonated = true;
  onDetonate(this);
  RpcOnDetonate();
  Release();
}
void NetworkBombOnMap::detonated() {
  if (isClientOnly())
    onDetonate(this);
}
void NetworkBombOnMap::Release() { onRelease(this); }
bool NetworkBombOnMap::OnHitDamage(IDamageHitHandle&) {
  if (!isServer() || _detonated)
    return false;
  if (static_cast<float>(++_currentHitsFromBullet) >= countHitsToDestroyBomb)
    Release();
  return true;
}
void NetworkBombOnMap::Clear() {
  NetworkRoomObject::Clear();
  _tankOwner = nullptr;
  _detonated = false;
  _currentHitsFromBullet = 0;
  onDetonate.clear();
  onRelease.clear();
}
}  // namespace Quarnel::GameServer
