#pragma once
#include "Engine/Net/NetComponent.h"

namespace Quarnel::GameServer {
class NetworkBehaviourChild : public eng::Component {  // knows the replicated behaviour to which its object belongs
  DESCRIBED(NetworkBehaviourChild)
 public:
  eng::Ref<eng::NetComponent> networkBehaviour;  // set by the template, else the nearest one here or above

 protected:
  void created() override;
};
}  // namespace Quarnel::GameServer
