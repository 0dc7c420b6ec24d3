// Questions to the player, and reasons, when the way to the match server fails.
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
// Asks whether to go on trying when no address leads to the server, when it stays silent, and when it has gone in the
// middle of a match. Tells why it plays with this player no more, or can't. There is one question at a time: a later
// one takes the place of the last.
//
// Can also write each attempt into the loader: the setting "show_game_connection_state".
class ClientConnectionViewManager : public eng::Component {
  DESCRIBED(ClientConnectionViewManager)
 protected:
  void started() override;

 private:
  enum class Line {
    Connects,    // until the match has told its state
    Plays,       // it may be away for a while
    TurnedAway,  // for good: nothing that comes later counts
  };
  void OnStateChanged(const GameServer::ClientConnectionState& state);
  void OnConnected(bool connected);
  void OnResponse(const GameServer::ClientAuthResponseMessage& response);
  void TurnAway(const std::string& reason, MatchViewChanger::Why why);
  void AskAfter(double seconds) { _question = untilDestroyed(AskAsync(seconds)); }
  eng::Task<> AskAsync(double seconds);
  eng::Task<> TellReasonAsync(std::string reason, MatchViewChanger::Why why);
  void SetLoaderMessage(const GameServer::ClientConnectionState& state) const;
  // Set by the template:
  eng::Ref<GameServer::ClientConnectionManager> _clientConnectionManager;
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;

  Line _line = Line::Connects;
  std::string _lastError;
  eng::Latest _question;  // or the wait before it
};

using GameServer::ClientConnectionState;
using Why = MatchViewChanger::Why;

CLASS(ClientConnectionViewManager, eng::Component) {
  c.field("_clientConnectionManager", &Self::_clientConnectionManager);
  c.field("gameNetworkManager", &Self::gameNetworkManager);
}

void ClientConnectionViewManager::started() {
  if (!_clientConnectionManager)
    return;
  whileAlive().on(_clientConnectionManager->State,
                  [this](const ClientConnectionState& state) { OnStateChanged(state); });
  whileAlive().on(gameNetworkManager->ClientConnected, [this](bool connected) { OnConnected(connected); });
  whileAlive().on(gameNetworkManager->onClientError, [this](const std::string& why) { _lastError = why; });
  whileAlive().on(eng::the<Match::RpcClientPubSub>().Pubsub, [this](Match::MatchStateChangedEvent) {
    if (_line == Line::TurnedAway)
      return;
    _line = Line::Plays;
    _question.cancel();  // which closes its window
  });
  whileAlive().on(gameNetworkManager->onClientAuthResponse, [this](const auto& response) { OnResponse(response); });
  whileAlive().on(gameNetworkManager->onAnotherClientConnect, [this](const auto&) {
    TurnAway("Your tank is now driven from another device.\n(code 2)", Why::OthersPlayOn);
  });
  whileAlive().on(eng::the<GameServer::TileMapManager>().onMapMissing, [this](const std::string& map) {
    TurnAway("This game has no map \"" + map + "\". It may be too old.", Why::GivesUp);
  });
}
void ClientConnectionViewManager::OnStateChanged(const ClientConnectionState& state) {
  if (Common::ExtendedPlayerPrefs::GetInt("show_game_connection_state", 0) == 1)
    SetLoaderMessage(state);
  if (_line == Line::TurnedAway)
    return;
  if (state.kind == ClientConnectionState::ConnectionNotFound)
    AskAfter(0);
  else if (state.kind == ClientConnectionState::ConnectionEstablished && _line == Line::Connects)
    AskAfter(10);
}
void ClientConnectionViewManager::OnConnected(bool connected) {
  if (_line == Line::Plays)
    connected ? _question.cancel() : AskAfter(6);  // meanwhile the client tries again each second
}
void ClientConnectionViewManager::OnResponse(const GameServer::ClientAuthResponseMessage& response) {
  if (response.code == 0)
    return eng::logInfo("success authorized to game server");
  eng::logError("code: {}, message: {}", response.code, response.message.value_or(""));
  if (!IsGuest())
    return MatchViewChanger::Current().Leave(Why::GivesUp);
  const std::string reason = response.message.value_or("No match here is waiting for this player.");
  TurnAway(fmt::format("{}\n(code {})", reason, response.code), Why::GivesUp);
}

eng::Task<> ClientConnectionViewManager::AskAsync(double seconds) {
  co_await eng::realDelay(seconds);
  co_await eng::until([] { return !GameManager::Instance().Changing(); });  // a player who leaves anyway isn't asked
  std::string answer;
  do {
    // Guests have typed the address themselves, and can mend it.
    const std::string why = IsGuest() && !_lastError.empty() ? "\n(" + _lastError + ")" : "";
    answer = co_await Ask(
        {.Message = "Can't connect to game server. Quit?" + why, .Answers = {"Quit", "Retry"}, .ComesByItself = true});
    if (answer == "Retry")
      _clientConnectionManager->RetryConnect();
    // Where no address can even be tried, the state stays as it is, and nothing else would ask again.
  } while (answer == "Retry" && _clientConnectionManager->State().kind == ClientConnectionState::ConnectionNotFound);
  if (answer == "Quit")
    MatchViewChanger::Current().Leave(Why::GivesUp);
}
void ClientConnectionViewManager::TurnAway(const std::string& reason, Why why) {
  _line = Line::TurnedAway;
  _question = untilDestroyed(TellReasonAsync(reason, why));
}
eng::Task<> ClientConnectionViewManager::TellReasonAsync(std::string reason, Why why) {
  if (co_await Ask({.Message = reason, .Answers = {"Quit"}, .ComesByItself = true}) == "Quit")
    MatchViewChanger::Current().Leave(why);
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
}  // namespace Quarnel::Menu
