// Connects a client to its match: tries the ways that the menu has left, in their order and again and again, and stays
// with the first that leads there.
#pragma once
#include "GameServer/Network/GameNetworkManager.h"

namespace Quarnel::GameServer {
struct ClientConnectionState {
  enum Kind { None, CheckConnection, ConnectionEstablished, ConnectionNotFound };
  Kind kind = None;
  // Of the way that is tried now, or was found. Each attempt makes its own, so that it is a new state.
  std::shared_ptr<const GameServer::ConnectionData> ConnectionData;
  bool operator==(const ClientConnectionState&) const = default;
};

class ClientConnectionManager : public eng::Component {
  DESCRIBED(ClientConnectionManager)
 public:
  eng::Owned<eng::PropertyView<ClientConnectionState>, ClientConnectionManager> State;
  void RetryConnect() { _attempt = untilDestroyed(connectAndStay()); }  // from the first one on
  static bool SchemaAvailable(std::string_view schema);

 protected:
  void started() override;
  void becameInactive() override;

 private:
  eng::Task<> connectAndStay();
  eng::Task<bool> ConnectAsync(std::shared_ptr<const ConnectionData> connectionData);
  eng::Ref<GameNetworkManager> networkManager;  // set by the scene
  eng::Latest _attempt;
};
}  // namespace Quarnel::GameServer
