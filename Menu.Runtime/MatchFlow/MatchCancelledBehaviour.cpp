#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
// Leads back to the menu when the backend no longer knows of the match. Not for who was signed out, which tells its own
// reason, nor in a match that was opened without a search.
class MatchCancelledBehaviour : public eng::Component {
  DESCRIBED(MatchCancelledBehaviour)
 protected:
  void becameActive() override;
};

using Client::Game;

CLASS(MatchCancelledBehaviour, eng::Component) {}

void MatchCancelledBehaviour::becameActive() {
  const auto why = []() -> std::string {
    if (eng::the<Match::ClientConnectInfo>().WithoutSearch || !Game::Get<Client::AuthorizationSystem>()->Authorized())
      return "";
    const auto state = Game::Get<Client::MatchmakingSystem>()->State();
    return !state ? "Match lost" : state->State == Api::MatchSearchState::Cancelled ? "Match cancelled" : "";
  };
  on(why, [](const std::string& message) {
    if (message.empty())
      return;
    PopupManager::Instance().Show({.Message = message, .Moving = false, .Duration = 3});
    GameManager::Instance().LoadMenuSceneAsync().forget();
  });
}
}  // namespace Quarnel::Menu
