#include "Engine/Net/NetComponent.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
class NetworkBehaviourChild : public eng::Component {  // knows the replicated behaviour to which its object belongs
  DESCRIBED(NetworkBehaviourChild)
 public:
  eng::Ref<eng::NetComponent> networkBehaviour;  // set by the template, else the nearest one here or above

 protected:
  void created() override;
};

CLASS(NetworkBehaviourChild, eng::Component) { c.field("networkBehaviour", &Self::networkBehaviour); }
void NetworkBehaviourChild::created() {
  if (!networkBehaviour)
    networkBehaviour = object().getAbove<eng::NetComponent>();
}
}  // namespace Quarnel::GameServer
