#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Effects/OneShotEffect.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class ClientTankRenderManager : public eng::Component {  // an explosion where a tank dies
  DESCRIBED(ClientTankRenderManager)
 protected:
  void created() override;

 private:
  void OnGameEvent(GameServer::NetworkTank& tank, const GameServer::GameEvent& event);
  const eng::Template* _tankExplodeAnimationTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
};

using GameServer::NetworkTank;

CLASS(ClientTankRenderManager, eng::Component) {
  c.field("_tankExplodeAnimationTemplate", &Self::_tankExplodeAnimationTemplate);
}
void ClientTankRenderManager::created() {
  WhileStarted<NetworkTank>(whileAlive(), [this](NetworkTank& tank, eng::Subscriptions& whileStarted) {
    whileStarted.on(tank.onGameEvent, [this, &tank](const GameServer::GameEvent& event) { OnGameEvent(tank, event); });
  });
}
void ClientTankRenderManager::OnGameEvent(NetworkTank& tank, const GameServer::GameEvent& event) {
  if (!std::holds_alternative<GameServer::TankDeathEvent>(event))
    return;
  PlayOnce(*_pool, *_tankExplodeAnimationTemplate, tank.object().worldPosition());
  tank.PlaySound(GameServer::SoundEventType::TankExplosion);
}
}  // namespace Quarnel::Menu
