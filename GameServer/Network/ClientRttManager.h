// The server measures how long each client takes to answer. Clients only answer.
#pragma once
#include "GameServer/Network/GameNetworkManager.h"

namespace Quarnel::GameServer {
struct ClientRttEvent {
  eng::NetConnectionRef Connection;
  std::int32_t RttMillis = 0;
};

class ClientRttManager : public eng::Component {
  DESCRIBED(ClientRttManager)
 public:
  float PingFrequency = 2;  // seconds between two questions; set by the scene
  eng::Stream<ClientRttEvent> OnRttUpdated;
  std::optional<std::int32_t> TryGetRTT(const eng::NetConnection& connection) const;  // 0 before the first answer

 protected:
  void becameActive() override;
  void lateUpdate() override;

 private:
  void answered(const eng::NetConnectionRef& from, double askedAt);
  eng::Ref<GameNetworkManager> _gameNetworkManager;  // set by the scene
  std::map<std::uint32_t, std::int32_t> _rttMillis;  // by the connections' numbers
  double lastPingTime = 0;
};
}  // namespace Quarnel::GameServer
