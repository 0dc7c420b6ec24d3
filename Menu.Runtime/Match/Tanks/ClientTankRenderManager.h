#pragma once
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"

namespace Quarnel::Menu {
class ClientTankRenderManager : public eng::Component {  // an explosion where a tank dies
  DESCRIBED(ClientTankRenderManager)
 protected:
  void created() override;

 private:
  void OnGameEvent(GameServer::NetworkTank& tank, const GameServer::GameEvent& event);
  eng::Ref<GenericViewPool> _pool;  // these two: set by the scene
  const eng::Template* _tankExplodeAnimationTemplate = nullptr;
};
}  // namespace Quarnel::Menu
