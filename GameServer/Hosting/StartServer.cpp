#include "GameServer/Hosting/StartServer.h"
#include "Common/Build/BuildEnvironment.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(StartServer, eng::Component) { c.field("networkManager", &Self::networkManager); }

static bool usesWss(const ServerAddress& at) {
  const auto value = Common::BuildEnvironment::GetValueOrDefault(Common::BuildEnvironment::WSS_ENABLE);
  const std::string wanted = eng::lowered(eng::trimmed(value.value_or("")));
  return wanted == "true" || (wanted != "false" && !at.certificateFile.empty());
}
void StartServer::started() {
  const auto& at = eng::the<ServerAddress>();
  eng::logInfo("StartServer.Start");
  eng::logInfo("Server address {}", at.host);
  eng::logInfo("Server using wss {}", usesWss(at) ? "True" : "False");
  try {
    networkManager->StartServer(at.Transport());
  } catch (const std::exception& problem) {  // a port that is taken, a wrong certificate
    eng::logError("{}", problem.what());
  }
}
void StartServer::becameInactive() { eng::the<eng::NetClient>().disconnect(); }
}  // namespace Quarnel::GameServer
