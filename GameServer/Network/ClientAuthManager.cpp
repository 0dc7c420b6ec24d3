#include "GameServer/Network/ClientAuthManager.h"
#include "Engine/Scene/Describe.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::GameServer {
CLASS(ClientAuthManager, eng::Component) { c.field("gameNetworkManager", &Self::gameNetworkManager); }
void ClientAuthManager::created() {
  whileAlive().on(gameNetworkManager->onClientConnect, [] {
    const auto& info = eng::the<Match::ClientConnectInfo>();
    eng::the<eng::NetClient>().send(ClientAuthRequestMessage{info.PlayerId, Match::NetworkVersion::Version});
  });
}
}  // namespace Quarnel::GameServer
