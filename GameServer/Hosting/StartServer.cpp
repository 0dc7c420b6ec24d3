#include "GameServer/Hosting/StartServer.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(StartServer, eng::Component, "Quarnel.GameServer.Scripts.Network.StartServer") {
  c.field("networkManager", &Self::networkManager);
}

void StartServer::started() {
  const auto& at = eng::the<ServerAddress>();
  eng::logInfo("StartServer.Start");
  eng::logInfo("Server address {}", at.host);
  eng::logInfo("Server using wss {}", at.certificateFile.empty() ? "False" : "True");
  networkManager->StartServer(at.Transport());
}
}  // namespace Quarnel::GameServer
