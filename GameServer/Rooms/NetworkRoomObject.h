// The base of everything that covers cells of a room's grid. The server says where it is; clients follow.
#pragma once
#include "GameServer.Records/MatchEnums.h"
#include "GameServer/Network/NetworkBehaviourExt.h"

namespace Quarnel::GameServer {
class NetworkRoom;

class NetworkRoomObject : public NetworkBehaviourExt {
  DESCRIBED(NetworkRoomObject)
 public:
  struct Collision {
    eng::Ref<NetworkRoomObject> source, other;
  };
  using Self_ = eng::Ref<NetworkRoomObject>;

  bool isTankCanMoveThis = true;     // set by templates
  bool ignoreAutoSyncPoint = false;  // set by templates: clients move this one themselves

  NetworkRoom* room() const;  // none on a client until the room has arrived
  void SetRoom(NetworkRoom* room);
  Point GridPoint() const { return _point; }
  void SetGridPoint(Point point);

  static constexpr Point kUsualSize{4, 4}, kUsualOffset{-2, -2};  // of tanks and whatever they meet
  virtual Point Size() const { return kUsualSize; }               // in cells
  virtual Point VolumeOffset() const { return kUsualOffset; }     // from the point to the lowest cell that it covers
  RectInt Volume() const { return GetVolumeAtPoint(_point); }
  RectInt GetVolumeAtPoint(Point point) const { return GetVolumeAtPoint(point, VolumeOffset(), Size()); }
  static RectInt GetVolumeAtPoint(Point point, Point offset, Point size) {
    return {point.x + offset.x, point.y + offset.y, size.x, size.y};
  }
  virtual bool TankCanMoveThis() const { return isTankCanMoveThis; }

  // Raised once for each use, in every process that has it; `Clear` drops those who follow all but `onDestroy`.
  eng::Event<Self_> onVolumeChanged, onSpawn, onUnSpawn, onDestroy;
  eng::Event<Collision> onCollision;
  eng::Subscriptions& ofThisUse() { return _ofThisUse; }  // ends with `Clear`

  virtual void OnCollision(NetworkRoomObject& other);
  virtual void OnVolumeChanged();
  virtual void Release() {}  // gives the object back to whoever made it
  void OnSpawn();            // by the room, on the server
  void OnUnSpawn();
  void Clear() override;

 protected:
  bool IsReadyStartClient() override;
  void OnStartClientExt() override;
  void startedOnServer() override;
  void stoppedOnClient() override;
  void destroyed() override;

 private:
  void OnServerPointChanged(const Point& before, const Point& now);
  void onRpcSpawn();
  void onRpcUnSpawn();
  eng::Sync<eng::NetRef<NetworkRoom>> _room;
  eng::Sync<Point> _serverPoint;
  eng::ClientCall<> RpcOnSpawn, RpcOnUnSpawn;
  Point _point;
  eng::Subscriptions _ofThisUse;
};
}  // namespace Quarnel::GameServer
