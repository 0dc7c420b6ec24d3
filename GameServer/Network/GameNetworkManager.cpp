#include "GameServer/Network/GameNetworkManager.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Websocket/WebsocketClient.h"
#include "GameServer/Network/MultiplexClientTransport.h"

namespace Quarnel::GameServer {
CLASS(GameNetworkManager, eng::Component) { c.field("stopClientOnDisconnect", &Self::stopClientOnDisconnect); }

static eng::NetServer& server() { return eng::the<eng::NetServer>(); }
static eng::NetClient& client() { return eng::the<eng::NetClient>(); }

void GameNetworkManager::created() {
  whileAlive().on(server().connected, [this](const eng::NetConnectionRef& connection) {
    eng::logInfo("Connect {}", connection->number());
    onServerConnect(connection);
  });
  whileAlive().on(server().disconnected, [this](const eng::NetConnectionRef& connection) {
    eng::logInfo("Disconnect {}", connection->number());
    onServerDisconnect(connection);
  });
  whileAlive().on(client().connected, [this] { connected(); });
  whileAlive().on(client().failed, [this](const std::string& why) {
    if (std::exchange(_lastError, why) != why)  // not once for each attempt to reconnect
      eng::logWarning("The connection to the match server: {}", why);
    onClientError(why);
  });
  whileAlive().on(client().disconnected, [this](eng::ConnectionEnd) { disconnected(); });
  whileAlive().on(eng::the<eng::ApplicationServices>().quitting, [this] {
    eng::logInfo("OnQuit");
    stopAll();
  });
}
void GameNetworkManager::destroyed() {
  eng::logInfo("OnDestroy");
  stopAll();
}
void GameNetworkManager::stopAll() {
  client().disconnect();
  if (server().active())
    onStopServer();
  server().stop();
}

// ---- starting and stopping
void GameNetworkManager::StartServer(std::shared_ptr<eng::ServerTransport> transport) {
  server().start(std::move(transport));
  onStartServer();
  onStartClientOrServer();
}
void GameNetworkManager::StartHost(std::shared_ptr<eng::ServerTransport> transport) {
  StartServer(std::move(transport));
  onStartClient();
  client().connectToHost();
}
void GameNetworkManager::SetConnection(const ConnectionData& to) {
  SetConnection(std::make_shared<MultiplexClientTransport>(MultiplexClientTransport::Transports{
                    std::make_shared<eng::KcpClient>(), std::make_shared<eng::WebsocketClient>()}),
                {to.Schema, to.Address, to.Port.value_or(0)});
}
void GameNetworkManager::SetConnection(std::shared_ptr<eng::ClientTransport> transport, eng::TransportAddress address) {
  _transport = std::move(transport);
  _address = std::move(address);
}
void GameNetworkManager::StartClient() {
  onStartClient();
  if (!server().active())
    onStartClientOrServer();
  if (_transport)
    client().connect(_transport, _address);
  else
    client().connectToHost();
}
void GameNetworkManager::StopClient() { client().disconnect(); }
eng::Task<> GameNetworkManager::StartClientWithReconnectAsync(int retryDelayMillis) {
  for (;;) {
    const auto lost = eng::next(onClientDisconnect);
    if (!ClientConnected())
      StartClient();
    co_await lost;
    if (_turnedAway)
      co_return;
    if (retryDelayMillis >= 0)
      co_await eng::delay(retryDelayMillis / 1000.0);
  }
}

// ---- the client's connection
void GameNetworkManager::connected() {
  _lastError.clear();
  _turnedAway = false;
  ClientConnected = true;
  client().handle<AuthResponseMessage>([](const AuthResponseMessage&) {});  // the same as the answer before it
  client().handle<ClientAuthResponseMessage>([self = eng::Ref(this)](const ClientAuthResponseMessage& answer) {
    if (self)
      self->answered(answer);
  });
  client().handle<AnotherClientConnectMessage>([self = eng::Ref(this)](const AnotherClientConnectMessage& message) {
    if (!self)
      return;
    self->_turnedAway = true;
    self->onAnotherClientConnect(message);
    client().leave();  // before the server takes the match out of sight
  });
  onClientConnect();
}
void GameNetworkManager::disconnected() {
  ClientConnected = false;
  disconnectedButNotStopped = !stopClientOnDisconnect && !server().active();  // a host has lost its objects already
  onClientDisconnect();
  if (stopClientOnDisconnect)
    client().removeObjects();
}
void GameNetworkManager::answered(ClientAuthResponseMessage answer) {
  if (std::exchange(disconnectedButNotStopped, false))
    answer.code == 0 ? client().replaceObjects() : client().removeObjects();
  if (!client().ready())
    client().setReady();
  _turnedAway = answer.code != 0;
  if (answer.message)
    answer.message = eng::oneLine(*answer.message, 300);  // the player will read it
  onClientAuthResponse(answer);
}
}  // namespace Quarnel::GameServer
