#include "GameServer/Network/NetworkBehaviourChild.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(NetworkBehaviourChild, eng::Component) { c.field("networkBehaviour", &Self::networkBehaviour); }
void NetworkBehaviourChild::created() {
  if (!networkBehaviour)
    networkBehaviour = object().getAbove<eng::NetComponent>();
}
}  // namespace Quarnel::GameServer
