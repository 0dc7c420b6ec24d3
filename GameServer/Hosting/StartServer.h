// Starts the match server's network as soon as the scene stands, at `eng::the<ServerAddress>()`, which is set before.
#pragma once
#include "GameServer/Hosting/ServerAddress.h"
#include "GameServer/Network/GameNetworkManager.h"

namespace Quarnel::GameServer {
class StartServer : public eng::Component {
  DESCRIBED(StartServer)
 protected:
  void started() override;
  void becameInactive() override;

 private:
  eng::Ref<GameNetworkManager> networkManager;  // set by the scene
};
}  // namespace Quarnel::GameServer
