#include "GameServer/Network/ClientConnectionManager.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Match.Shared/ClientConnectInfo.h"

namespace Quarnel::GameServer {
CLASS(ClientConnectionManager, eng::Component) { c.field("networkManager", &Self::networkManager); }

static constexpr int kReconnectMillis = 1000;

bool ClientConnectionManager::SchemaAvailable(std::string_view schema) {
  return schema == "ws" || schema == "wss" || schema == "kcp";
}
void ClientConnectionManager::started() {
  eng::logInfo("Client.Start");
  RetryConnect();
}
void ClientConnectionManager::becameInactive() {
  eng::the<eng::NetClient>().disconnect();
  eng::the<eng::NetClient>().clearInstances();
}
eng::Task<> ClientConnectionManager::connectAndStay() {
  const std::vector<std::string> connections = eng::the<Match::ClientConnectInfo>().Connections;
  for (bool isTold = false;; isTold = true) {  // while the player is asked what to do, the line may come back
    for (const std::string& text : connections) {
      const auto parsed = ConnectionData::TryParse(text);
      if (!parsed || !SchemaAvailable(parsed->Schema))
        continue;
      const auto data = std::make_shared<const ConnectionData>(*parsed);
      if (!isTold)
        State = {ClientConnectionState::CheckConnection, data};
      if (co_await ConnectAsync(data)) {
        State = {ClientConnectionState::ConnectionEstablished, data};
        co_return co_await networkManager->StartClientWithReconnectAsync(kReconnectMillis);
      }
    }
    State = {ClientConnectionState::ConnectionNotFound, nullptr};
    co_await eng::delay(kReconnectMillis / 1000.0);
  }
}
eng::Task<bool> ClientConnectionManager::ConnectAsync(std::shared_ptr<const ConnectionData> connectionData) {
  auto& client = eng::the<eng::NetClient>();
  client.leave();  // an earlier attempt, whose end must not be taken for that of this one; what it has shown stays
  networkManager->SetConnection(*connectionData);
  eng::logInfo("Try connect to {}", connectionData->RawString);
  co_await eng::nextFrame();

  eng::Completion<bool> outcome;
  eng::Subscriptions waiting;
  waiting.on(networkManager->onClientConnect, [&] { outcome.set(true); });
  waiting.on(networkManager->onClientDisconnect, [&] { outcome.set(false); });
  networkManager->StartClient();
  const bool connected = co_await outcome.task();
  if (!connected)
    client.leave();
  co_return connected;
}
}  // namespace Quarnel::GameServer
