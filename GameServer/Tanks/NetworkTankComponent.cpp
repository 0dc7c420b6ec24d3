#include "GameServer/Tanks/NetworkTankComponent.h"
#include "Engine/Net/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
const eng::ClassInfo& NetworkTankComponent::info() {
  static const eng::ClassInfo& type = []() -> const eng::ClassInfo& {
    eng::ClassInfo& c =
        eng::addClass("Quarnel.GameServer.Scripts.Tanks.NetworkTankComponent", &NetworkBehaviourExt::info());
    c.size = sizeof(NetworkTankComponent);
    return c;
  }();
  return type;
}
void NetworkTankComponent::Init(NetworkRoom& room, NetworkTank& tank, NetworkTankStatus& status) {
  _room = &room;
  _tank = &tank;
  _tankStatus = &status;
}
}  // namespace Quarnel::GameServer
