#include "GameServer/Hosting/StartServer.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/Websocket/WebsocketServer.h"
#include "GameServer/Network/MultiplexTransportFixed.h"

namespace Quarnel::GameServer {
CLASS(StartServer, eng::Component, "Quarnel.GameServer.Scripts.Network.StartServer") {
  c.field("networkManager", &Self::networkManager);
}

void StartServer::started() {
  const auto& at = eng::the<ServerAddress>();
  eng::logInfo("StartServer.Start");
  eng::logInfo("Server address {}", at.host);
  eng::logInfo("Server using wss {}", at.certificateFile.empty() ? "False" : "True");
  networkManager->StartServer(
      std::make_shared<MultiplexTransportFixed>(std::vector<std::shared_ptr<eng::ServerTransport>>{
          std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = at.host, .port = at.kcpPort}),
          std::make_shared<eng::WebsocketServer>(eng::WebsocketServer::Options{.host = at.host,
                                                                               .port = at.webSocketPort,
                                                                               .certificateFile = at.certificateFile,
                                                                               .keyFile = at.keyFile})}));
}
}  // namespace Quarnel::GameServer
