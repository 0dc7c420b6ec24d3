#include "Menu.Runtime/MatchFlow/MatchCancelledBehaviour.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Describe.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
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
