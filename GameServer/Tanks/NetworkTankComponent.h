#pragma once
#include "GameServer/Network/NetworkBehaviourExt.h"
#include "GameServer/Tanks/NetworkTankStatus.h"

namespace Quarnel::GameServer {
class NetworkRoom;
class NetworkTank;

// A part of a tank that knows its room, its tank and the tank's status. They are there once `Init` has run.
class NetworkTankComponent : public NetworkBehaviourExt {
  DESCRIBED(NetworkTankComponent)
 public:
  void Init(NetworkRoom& room, NetworkTank& tank, NetworkTankStatus& status);
  bool Inited() const { return static_cast<bool>(_tank); }
  NetworkRoom& room() const { return *_room; }
  NetworkTank& tank() const { return *_tank; }
  NetworkTankStatus& tankStatus() const { return *_tankStatus; }

 protected:
  bool IsReadyStartClient() override { return Inited(); }

 private:
  eng::Ref<NetworkRoom> _room;
  eng::Ref<NetworkTank> _tank;
  eng::Ref<NetworkTankStatus> _tankStatus;
};
}  // namespace Quarnel::GameServer
