// What the player is asked and told when the way to the match server fails.
#pragma once
#include "GameServer/Network/ClientConnectionManager.h"

namespace Quarnel::Menu {
// Asks whether to go on trying when no address leads to the server, or when it stays silent, and tells which map this
// game lacks. Can also write each attempt into the loader: the setting "show_game_connection_state".
class ClientConnectionViewManager : public eng::Component {
  DESCRIBED(ClientConnectionViewManager)
 protected:
  void started() override;

 private:
  eng::Task<> ShowRetryDialogAsync();
  eng::Task<> ShowMapMissingAsync(std::string map);
  eng::Task<> WaitForReadyAsync();
  void SetLoaderMessage(const GameServer::ClientConnectionState& state) const;
  eng::Ref<GameServer::ClientConnectionManager> _clientConnectionManager;  // set by the scene
  eng::Property<bool> _ready;
  eng::Latest _dialog, _silence;
};

// Leaves when the server refuses this player, or lets another device drive his tank.
class ClientAuthResponseManager : public eng::Component {
  DESCRIBED(ClientAuthResponseManager)
 protected:
  void created() override;

 private:
  eng::Task<> ShowErrorDialogAsync(std::string message, int code);
  void OnResponse(const GameServer::ClientAuthResponseMessage& response);
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;  // set by the scene
  eng::Latest _dialog;
};
}  // namespace Quarnel::Menu
