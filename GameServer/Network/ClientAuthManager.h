// Tells the match server, at each connection, which player this client is.
#pragma once
#include "GameServer/Network/GameNetworkManager.h"

namespace Quarnel::GameServer {
class ClientAuthManager : public eng::Component {
  DESCRIBED(ClientAuthManager)
 protected:
  void created() override;

 private:
  eng::Ref<GameNetworkManager> gameNetworkManager;  // set by the scene
};
}  // namespace Quarnel::GameServer
