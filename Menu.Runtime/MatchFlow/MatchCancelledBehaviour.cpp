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
// Leads out of a match by itself: after the sign-out, when the backend has cancelled the match or no longer knows of
// it, and when it has ended for this player while no line leads to it. A match that was opened without a search goes
// on.
class MatchCancelledBehaviour : public eng::Component {
  DESCRIBED(MatchCancelledBehaviour)
 protected:
  void becameActive() override;

 private:
  eng::Ref<GameServer::GameNetworkManager> gameNetworkManager;  // set by the template
};

using Api::MatchSearchState, Client::Game;

CLASS(MatchCancelledBehaviour, eng::Component) { c.field("gameNetworkManager", &Self::gameNetworkManager); }

// Tells the player why, unless that is told elsewhere. None: the match goes on.
using WayOut = std::optional<std::string>;

static WayOut FindWayOut(bool connected) {
  if (eng::the<Match::ClientConnectInfo>().WithoutSearch)
    return {};
  if (!Game::Get<Client::AuthorizationSystem>()->Authorized())  // first: it has emptied the state as well
    return "";
  const auto state = Game::Get<Client::MatchmakingSystem>()->State();
  if (!state || (state->State == MatchSearchState::None && !MatchViewChanger::HasResult()))
    return "Match lost";
  if (state->State == MatchSearchState::Cancelled)
    return "Match cancelled";
  return state->State == MatchSearchState::Completed && !connected ? WayOut("") : WayOut();  // the reward tells
}
void MatchCancelledBehaviour::becameActive() {
  on([this] { return FindWayOut(gameNetworkManager->ClientConnected()); },
     [](const WayOut& why) {
       if (!why)
         return;
       if (!why->empty())
         PopupManager::Instance().Show({.Message = *why, .Moving = false, .Duration = 3});
       GameManager::Instance().LoadMenuSceneAsync().forget();
     });
}
}  // namespace Quarnel::Menu
