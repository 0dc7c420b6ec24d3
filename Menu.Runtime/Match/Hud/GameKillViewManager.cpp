#include "Menu.Runtime/Match/Hud/GameKillViewManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(GameKillViewManager, eng::Component) {}

void GameKillViewManager::becameActive() {
  on(battleDataModel().GameEvents, [this](const GameServer::TankGameEvent& event) {
    if (const auto* death = std::get_if<GameServer::TankDeathEvent>(&event.Data); death && event.Tank)
      OnDeathEvent(*event.Tank, *death);
  });
}
}  // namespace Quarnel::Menu
