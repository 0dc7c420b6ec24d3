#include "GameServer/Rooms/NetworkRoomObject.h"
#include "Engine/Net/Describe.h"
#include "Engine/Net/NetClient.h"
#include "GameServer/Network/ServerOnly.h"
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer {
CLASS(NetworkRoomObject, NetworkBehaviourExt) {
  c.wireName("Quarnel.GameServer.Scripts.RoomScripts.NetworkRoomObject");

  c.field("isTankCanMoveThis", &Self::isTankCanMoveThis).field("ignoreAutoSyncPoint", &Self::ignoreAutoSyncPoint);
  c.sync(&Self::_room).sync<&Self::OnServerPointChanged>(&Self::_serverPoint);
  c.clientCall<&Self::onRpcSpawn>("RpcOnSpawn", &Self::RpcOnSpawn);
  c.clientCall<&Self::onRpcUnSpawn>("RpcOnUnSpawn", &Self::RpcOnUnSpawn);
}

NetworkRoom* NetworkRoomObject::room() const { return _room().get(); }
void NetworkRoomObject::SetRoom(NetworkRoom* room) { _room = eng::NetRef<NetworkRoom>(room); }
void NetworkRoomObject::SetGridPoint(Point point) {
  if (_point == point)
    return;
  _point = point;
  if (isServer() && ignoreAutoSyncPoint)
    _serverPoint.value = point;  // silently: clients take it from the first state alone
  else if (isServer())
    _serverPoint = point;
  OnVolumeChanged();
}
void NetworkRoomObject::OnServerPointChanged(const Point&, const Point& now) {
  if (isClientOnly() && !ignoreAutoSyncPoint)
    SetGridPoint(now);
}
void NetworkRoomObject::OnCollision(NetworkRoomObject& other) { onCollision({this, &other}); }
void NetworkRoomObject::OnVolumeChanged() { onVolumeChanged(this); }

// ---- one use: every process raises each event once
void NetworkRoomObject::OnSpawn() {
  if (!IsServerActive("NetworkRoomObject.OnSpawn"))
    return;
  if (!isClient())  // a host gets it through the call
    onSpawn(this);
  RpcOnSpawn();
}
void NetworkRoomObject::OnUnSpawn() {
  if (!IsServerActive("NetworkRoomObject.OnUnSpawn"))
    return;
  onUnSpawn(this);
  RpcOnUnSpawn();
}
void NetworkRoomObject::onRpcSpawn() {
  InvokeActionAfterClientStart([self = eng::Ref(this)] {
    if (self)
      self->onSpawn(self);
  });
}
void NetworkRoomObject::onRpcUnSpawn() {
  if (isClientOnly())
    onUnSpawn(this);
}
void NetworkRoomObject::startedOnServer() { _serverPoint = _point; }
bool NetworkRoomObject::IsReadyStartClient() { return room(); }
void NetworkRoomObject::OnStartClientExt() {
  NetworkBehaviourExt::OnStartClientExt();
  if (!isClientOnly())
    return;
  SetGridPoint(_serverPoint());
  room()->RegisterObject(*this);
}
void NetworkRoomObject::stoppedOnClient() {
  NetworkBehaviourExt::stoppedOnClient();
  if (isClientOnly() && room())
    room()->UnRegisterObject(*this);
}
void NetworkRoomObject::destroyed() { onDestroy(this); }
void NetworkRoomObject::Clear() {
  NetworkBehaviourExt::Clear();
  _ofThisUse.clear();
  onCollision.clear();
  onSpawn.clear();
  onUnSpawn.clear();
  onVolumeChanged.clear();
}
}  // namespace Quarnel::GameServer
