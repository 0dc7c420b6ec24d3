// Starts the match server's network as soon as the scene stands.
#pragma once
#include "GameServer/Network/GameNetworkManager.h"

namespace Quarnel::GameServer {
// Where a match server listens. `eng::the<ServerAddress>()`, set before the scene is loaded.
struct ServerAddress {
  std::string host;  // all of this machine when empty
  std::uint16_t kcpPort = 7777, webSocketPort = 7778;
  std::string certificateFile, keyFile;  // PEM; with them the websocket server speaks TLS
};

class StartServer : public eng::Component {
  DESCRIBED(StartServer)
 protected:
  void started() override;

 private:
  eng::Ref<GameNetworkManager> networkManager;  // set by the scene
};
}  // namespace Quarnel::GameServer
