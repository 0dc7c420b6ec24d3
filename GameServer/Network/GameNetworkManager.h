// Starts and stops the network of the match scene, and tells what becomes of it. `<GameNetworkManager/>` stands in
// every match scene: on match servers, in clients, and where one process is both.
#pragma once
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetServer.h"
#include "GameServer.Records/MatchMessages.h"
#include "GameServer/Network/ConnectionData.h"

namespace Quarnel::GameServer {
class GameNetworkManager : public eng::Component {
  DESCRIBED(GameNetworkManager)
 public:
  bool stopClientOnDisconnect = true;  // no: the match stays in sight until the next answer; set by the scene

  eng::Stream<> onStartServer, onStartClient;
  eng::Stream<> onStartClientOrServer;  // a host raises it only for its server
  eng::Stream<> onStopServer;           // while everything still stands
  eng::Stream<eng::NetConnectionRef> onServerConnect, onServerDisconnect;
  eng::Stream<> onClientConnect, onClientDisconnect;
  eng::Stream<std::string> onClientError;
  eng::Stream<ClientAuthResponseMessage> onClientAuthResponse;  // by now the client has asked for the objects
  eng::Stream<AnotherClientConnectMessage> onAnotherClientConnect;
  eng::Owned<eng::PropertyView<bool>, GameNetworkManager> ClientConnected;

  void StartServer(std::shared_ptr<eng::ServerTransport> transport);
  void StartHost(std::shared_ptr<eng::ServerTransport> transport);  // none: nobody else can join
  void SetConnection(const ConnectionData& to);                     // over the transport of its scheme
  void SetConnection(std::shared_ptr<eng::ClientTransport> transport, eng::TransportAddress address);
  void StartClient();  // to the connection that was set last; without one to the server in this process
  void StopClient();
  // Keeps the client connected for as long as the task is held, or until the server has refused this player or given
  // its tank to another client. A negative delay skips the wait.
  eng::Task<> StartClientWithReconnectAsync(int retryDelayMillis);

 protected:
  void created() override;
  void destroyed() override;

 private:
  void stopAll();
  void connected();
  void disconnected();
  void answered(ClientAuthResponseMessage answer);
  std::shared_ptr<eng::ClientTransport> _transport;
  eng::TransportAddress _address;
  std::string _lastError;
  bool disconnectedButNotStopped = false, _turnedAway = false;
};
}  // namespace Quarnel::GameServer
