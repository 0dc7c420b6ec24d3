#pragma once
#include "GameServer/Bonuses/ManualBonuses.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"

namespace Quarnel::Menu {
class ClientStrikeFromSkyManager : public eng::Component {  // rockets; only a host sees them
  DESCRIBED(ClientStrikeFromSkyManager)
 protected:
  void created() override;

 private:
  void OnStrikeFromSky(const GameServer::NetworkStrikeFromSkyTankBonus& bonus, const eng::Vec3& point);
  const eng::Template* animationTemplate = nullptr;  // these two: set by the scene
  eng::Ref<GenericViewPool> _pool;
};
}  // namespace Quarnel::Menu
