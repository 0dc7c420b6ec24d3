#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/MatchFlow/MatchViewChanger.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
// Leads back to the menu when the backend no longer knows of the match, and to the reward when the match has ended for
// this player while no line leads to it. Not after a sign-out, which tells its own reason, nor in a match that was
// opened without a search.
class MatchCancelledBehaviour : public eng::Component {
  DESCRIBED(MatchCancelledBehaviour)
 protected:
  void becameActive() override;

 private:
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;  // set by the template
};

using Client::Game;

CLASS(MatchCancelledBehaviour, eng::Component) { c.field("gameNetworkManager", &Self::gameNetworkManager); }

static bool IsFromSearch() {
  return !eng::the<Match::ClientConnectInfo>().WithoutSearch && Game::Get<Client::AuthorizationSystem>()->Authorized();
}
void MatchCancelledBehaviour::becameActive() {
  const auto why = []() -> std::string {
    if (!IsFromSearch())
      return "";
    const auto state = Game::Get<Client::MatchmakingSystem>()->State();
    if (!state || (state->State == Api::MatchSearchState::None && !MatchViewChanger::HasResult()))
      return "Match lost";
    return state->State == Api::MatchSearchState::Cancelled ? "Match cancelled" : "";
  };
  on(why, [](const std::string& message) {
    if (message.empty())
      return;
    PopupManager::Instance().Show({.Message = message, .Moving = false, .Duration = 3});
    GameManager::Instance().LoadMenuSceneAsync().forget();
  });
  const auto hasEndedUnseen = [this] {
    if (!IsFromSearch() || gameNetworkManager->ClientConnected())
      return false;
    const auto state = Game::Get<Client::MatchmakingSystem>()->State();
    return state && state->State == Api::MatchSearchState::Completed;
  };
  on(hasEndedUnseen, [](bool yes) {
    if (yes)
      GameManager::Instance().LoadMenuSceneAsync().forget();
  });
}
}  // namespace Quarnel::Menu
