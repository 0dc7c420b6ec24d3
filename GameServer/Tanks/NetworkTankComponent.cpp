#include "GameServer/Tanks/NetworkTankComponent.h"
#include "Engine/Net/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
CLASS(NetworkTankComponent, NetworkBehaviourExt) {}
void NetworkTankComponent::Init(NetworkRoom& room, NetworkTank& tank, NetworkTankStatus& status) {
  _room = &room;
  _tank = &tank;
  _tankStatus = &status;
}
}  // namespace Quarnel::GameServer
