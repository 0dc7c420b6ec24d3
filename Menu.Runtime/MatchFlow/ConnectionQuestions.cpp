// What the player is asked and told when the way to the match server fails.
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Network/ClientConnectionManager.h"
#include "GameServer/Rooms/TileMapManager.h"
#include "Match.Shared/RpcClientPubSub.h"
#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Menu.Runtime/MatchFlow/MatchViewChanger.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/ModalLoader.h"

namespace Quarnel::Menu {
// Asks whether to go on trying when no address leads to the server, when it stays silent, or when it has gone in the
// middle of a match; and tells which map this game lacks. Can also write each attempt into the loader: the setting
// "show_game_connection_state".
class ClientConnectionViewManager : public eng::Component {
  DESCRIBED(ClientConnectionViewManager)
 protected:
  void started() override;

 private:
  eng::Task<> ShowRetryDialogAsync();
  eng::Task<> ShowMapMissingAsync(std::string map);
  eng::Task<> WaitForReadyAsync();
  eng::Task<> WaitForReturnAsync();
  void OnTurnedAway();
  void SetLoaderMessage(const GameServer::ClientConnectionState& state) const;
  // Set by the template:
  eng::Ref<GameServer::ClientConnectionManager> _clientConnectionManager;
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;

  eng::Property<bool> _ready;
  std::string _lastError;
  eng::Latest _dialog, _silence, _absence;
};

// Leaves when the server refuses this player, or lets another device drive his tank.
class ClientAuthResponseManager : public eng::Component {
  DESCRIBED(ClientAuthResponseManager)
 protected:
  void created() override;

 private:
  eng::Task<> ShowErrorDialogAsync(std::string message, int code);
  void OnResponse(const GameServer::ClientAuthResponseMessage& response);
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;  // set by the template
  eng::Latest _dialog;
};

using GameServer::ClientConnectionState;

CLASS(ClientConnectionViewManager, eng::Component) {
  c.field("_clientConnectionManager", &Self::_clientConnectionManager);
  c.field("gameNetworkManager", &Self::gameNetworkManager);
}
CLASS(ClientAuthResponseManager, eng::Component) { c.field("gameNetworkManager", &Self::gameNetworkManager); }

// ---- no way to the server
void ClientConnectionViewManager::started() {
  if (!_clientConnectionManager)
    return;
  whileAlive().on(_clientConnectionManager->State, [this](const ClientConnectionState& state) {
    if (Common::ExtendedPlayerPrefs::GetInt("show_game_connection_state", 0) == 1)
      SetLoaderMessage(state);
    if (state.kind == ClientConnectionState::ConnectionNotFound)
      _dialog = untilDestroyed(ShowRetryDialogAsync());
    else if (state.kind == ClientConnectionState::ConnectionEstablished && !_ready())
      _silence = untilDestroyed(WaitForReadyAsync());
  });
  whileAlive().on(gameNetworkManager->onClientError, [this](const std::string& why) { _lastError = why; });
  whileAlive().on(eng::the<Match::RpcClientPubSub>().Pubsub, [this](Match::MatchStateChangedEvent) {
    _ready = true;
    _silence.cancel();
    _dialog.cancel();  // which closes the question
  });
  whileAlive().on(gameNetworkManager->ClientConnected, [this](bool connected) {
    if (connected || !_ready())
      return _absence.cancel();
    _absence = untilDestroyed(WaitForReturnAsync());
  });
  whileAlive().on(gameNetworkManager->onClientAuthResponse, [this](const auto& answer) {
    if (answer.code != 0)
      OnTurnedAway();
  });
  whileAlive().on(gameNetworkManager->onAnotherClientConnect, [this](const auto&) { OnTurnedAway(); });
  whileAlive().on(eng::the<GameServer::TileMapManager>().onMapMissing, [this](const std::string& map) {
    _silence.cancel();
    _dialog = untilDestroyed(ShowMapMissingAsync(map));
  });
}
eng::Task<> ClientConnectionViewManager::ShowMapMissingAsync(std::string map) {
  if (co_await Ask("This game has no map \"" + map + "\". It may be too old.", {"Quit"}) == "Quit")
    MatchViewChanger::Current().ForceQuit();
}
eng::Task<> ClientConnectionViewManager::WaitForReadyAsync() {
  co_await eng::realDelay(10);
  if (!_ready())
    _dialog = untilDestroyed(ShowRetryDialogAsync());
}
// Meanwhile the client tries again each second.
eng::Task<> ClientConnectionViewManager::WaitForReturnAsync() {
  co_await eng::realDelay(6);
  if (!GameManager::Instance().Changing())
    _dialog = untilDestroyed(ShowRetryDialogAsync());
}
void ClientConnectionViewManager::OnTurnedAway() {  // ClientAuthResponseManager tells the reason
  _silence.cancel();
  _ready = false;
}
eng::Task<> ClientConnectionViewManager::ShowRetryDialogAsync() {
  co_await eng::until([] { return !GameManager::Instance().Changing(); });  // a player who leaves anyway isn't asked
  std::string answer;
  do {
    // Guests have typed the address themselves, and can mend it.
    const std::string why = IsGuest() && !_lastError.empty() ? "\n(" + _lastError + ")" : "";
    answer = co_await Ask("Can't connect to game server. Quit?" + why, {"Quit", "Retry"});
    if (answer == "Retry")
      _clientConnectionManager->RetryConnect();
  } while (answer == "Retry" && _clientConnectionManager->State().kind == ClientConnectionState::ConnectionNotFound);
  if (answer == "Quit")
    MatchViewChanger::Current().ForceQuit();
}
void ClientConnectionViewManager::SetLoaderMessage(const ClientConnectionState& state) const {
  const std::string address = state.ConnectionData ? state.ConnectionData->RawString : "";
  std::string text;
  if (state.kind == ClientConnectionState::CheckConnection)
    text = "Connecting to " + address;
  else if (state.kind == ClientConnectionState::ConnectionEstablished)
    text = "Connected to " + address;
  else if (state.kind == ClientConnectionState::ConnectionNotFound)
    text = "Connection not found";
  ModalLoader::Instance().SetMessage(text);
}

// ---- the server's answer
void ClientAuthResponseManager::created() {
  on(gameNetworkManager->onClientAuthResponse,
     [this](const GameServer::ClientAuthResponseMessage& response) { OnResponse(response); });
  on(gameNetworkManager->onAnotherClientConnect, [this](const GameServer::AnotherClientConnectMessage&) {
    constexpr int kDisplaced = 2;  // the server's code for a player whose tank another one has taken over
    _dialog = untilDestroyed(ShowErrorDialogAsync("Your tank is now driven from another device.", kDisplaced));
  });
}
void ClientAuthResponseManager::OnResponse(const GameServer::ClientAuthResponseMessage& response) {
  if (response.code == 0)
    return eng::logInfo("success authorized to game server");
  eng::logError("code: {}, message: {}", response.code, response.message.value_or(""));
  if (IsGuest())
    _dialog = untilDestroyed(
        ShowErrorDialogAsync(response.message.value_or("No match here is waiting for this player."), response.code));
  else
    MatchViewChanger::Current().ForceQuit();
}
eng::Task<> ClientAuthResponseManager::ShowErrorDialogAsync(std::string message, int code) {
  if (co_await Ask(fmt::format("{}\n(code {})", message, code), {"Quit"}) == "Quit")
    MatchViewChanger::Current().Leave();
}
}  // namespace Quarnel::Menu
