#include "GameServer/Bonuses/NetworkBonusContainer.h"
#include "Engine/Net/Describe.h"
#include "GameServer/Bonuses/BonusTemplates.h"
#include "GameServer/Network/ServerOnly.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
ASSET(BonusTemplates) { c.field("templates", &Self::templates); }
CLASS(NetworkBonusContainer, NetworkRoomObject) {
  c.wireName("Quarnel.GameServer.Scripts.RoomScripts.Bonus.Bonuses.NetworkBonusContainer");

  c.sync(&Self::createdAt).sync(&Self::expiredAt).sync(&Self::_payload);
  c.clientCall<&Self::taken>("RpcTaken", &Self::RpcTaken).clientCall<&Self::expired>("RpcExpired", &Self::RpcExpired);
}

void NetworkBonusContainer::Taken(NetworkTank& tank) {
  if (!IsServerActive("NetworkBonusContainer.Taken"))
    return;
  onTake(&tank);
  RpcTaken(eng::NetRef<NetworkTank>(&tank));
}
void NetworkBonusContainer::taken(const eng::NetRef<NetworkTank>& tank) {
  if (isClientOnly())
    onTake(tank.get());
}
void NetworkBonusContainer::Expired() {
  if (!IsServerActive("NetworkBonusContainer.Expired"))
    return;
  onExpired();
  RpcExpired();
}
void NetworkBonusContainer::expired() {
  if (isClientOnly())
    onExpired();
}
bool NetworkBonusContainer::IsReadyStartClient() {
  return NetworkRoomObject::IsReadyStartClient() && _payload.isReady();
}
void NetworkBonusContainer::OnStartClientExt() {
  NetworkRoomObject::OnStartClientExt();
  if (payload())
    payload()->object().setParent(object());
  object().setParent(room()->object());
}
void NetworkBonusContainer::Clear() {
  NetworkRoomObject::Clear();
  SetPayload(nullptr);
  SetRoom(nullptr);
}
}  // namespace Quarnel::GameServer
