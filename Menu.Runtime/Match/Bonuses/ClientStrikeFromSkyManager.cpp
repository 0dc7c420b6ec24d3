#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "Menu.Runtime/Match/Bonuses/AnimationHitRocketFromSky.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class ClientStrikeFromSkyManager : public eng::Component {  // rockets
  DESCRIBED(ClientStrikeFromSkyManager)
 protected:
  void created() override;

 private:
  void OnStrikeFromSky(const eng::Vec3& point);
  const eng::Template* animationTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
};

using GameServer::NetworkRoom;

CLASS(ClientStrikeFromSkyManager, eng::Component) { c.field("animationTemplate", &Self::animationTemplate); }
void ClientStrikeFromSkyManager::created() {
  WhileStarted<NetworkRoom>(whileAlive(), [this](NetworkRoom& room, eng::Subscriptions& whileStarted) {
    whileStarted.on(room.onAirStrike, [this](const eng::Vec3& point) { OnStrikeFromSky(point); });
  });
}
void ClientStrikeFromSkyManager::OnStrikeFromSky(const eng::Vec3& point) {
  auto& rocket = *_pool->Get<AnimationHitRocketFromSky>(*animationTemplate);
  rocket.object().setWorldPosition(point);
  rocket.PlayAnimation(_pool->Releasing(rocket.object()));
}
}  // namespace Quarnel::Menu
