#include "GameServer/Network/ClientRttManager.h"
#include "Engine/Net/NetMessages.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Network/NetworkBehaviourExt.h"

namespace Quarnel::GameServer {
CLASS(ClientRttManager, eng::Component) {
  c.field("_gameNetworkManager", &Self::_gameNetworkManager).field("PingFrequency", &Self::PingFrequency);
}

void ClientRttManager::becameActive() {
  on(_gameNetworkManager->onServerConnect,
     [this](const eng::NetConnectionRef& connection) { _rttMillis[connection->number()] = 0; });
  on(_gameNetworkManager->onServerDisconnect,
     [this](const eng::NetConnectionRef& connection) { _rttMillis.erase(connection->number()); });
  eng::the<eng::NetServer>().handle<eng::NetPong>(
      [self = eng::Ref(this)](const eng::NetConnectionRef& from, const eng::NetPong& pong) {
        if (self)
          self->answered(from, pong.asked);
      });
}
std::optional<std::int32_t> ClientRttManager::TryGetRTT(const eng::NetConnection& connection) const {
  const auto it = _rttMillis.find(connection.number());
  return it == _rttMillis.end() ? std::nullopt : std::optional(it->second);
}
void ClientRttManager::lateUpdate() {
  const auto& server = eng::the<eng::NetServer>();
  if (!server.active() || now() - lastPingTime < PingFrequency)
    return;
  lastPingTime = now();
  for (const eng::NetConnectionRef& connection : server.connections())
    if (connection->ready() && connection->number() != 0)  // a host's own client is no distance away
      connection->send(eng::NetPing{now()}, 1);
}
void ClientRttManager::answered(const eng::NetConnectionRef& from, double askedAt) {
  const auto entry = _rttMillis.find(from->number());
  const double millis = (now() - askedAt) * 1000;
  if (entry == _rttMillis.end() || !(millis >= 0 && millis < 1e6))  // a client may answer anything
    return;
  entry->second = static_cast<std::int32_t>(millis);
  OnRttUpdated({from, entry->second});
}
}  // namespace Quarnel::GameServer
