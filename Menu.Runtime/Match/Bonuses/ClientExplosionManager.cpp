#include "Engine/Scene/Describe.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Bonuses/NetworkExplosionObject.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Effects/OneShotEffect.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class ClientExplosionManager : public eng::Component {  // explosions, and the waves that run from them
  DESCRIBED(ClientExplosionManager)
 protected:
  void created() override;

 private:
  void OnExplode(const GameServer::NetworkExplosionObject& explosion);
  void OnBlastWave(const GameServer::BlastWaveData& data);
  const eng::Template *_explosionTemplate = nullptr,
                      *_explosionWaveTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
};

using GameServer::NetworkExplosionObject;

CLASS(ClientExplosionManager, eng::Component) {
  c.field("_explosionTemplate", &Self::_explosionTemplate);
  c.field("_explosionWaveTemplate", &Self::_explosionWaveTemplate);
}
void ClientExplosionManager::created() {
  WhileStarted<NetworkExplosionObject>(
      whileAlive(), [this](NetworkExplosionObject& explosion, eng::Subscriptions& whileStarted) {
        whileStarted.on(explosion.onBlastWave, [this](const GameServer::BlastWaveData& data) { OnBlastWave(data); });
        whileStarted.on(explosion.onExplode, [this](const NetworkExplosionObject::Self_& self) { OnExplode(*self); });
      });
}
void ClientExplosionManager::OnExplode(const NetworkExplosionObject& explosion) {
  PlayOnce(*_pool, *_explosionTemplate, explosion.object().worldPosition());
  GameSceneSoundPlayer::Instance().PlayExplosionTank();
}
void ClientExplosionManager::OnBlastWave(const GameServer::BlastWaveData& data) {
  if (data.step % 2 == 1)  // their pictures are as long as two steps
    PlayOnce(*_pool, *_explosionWaveTemplate, data.position, GameServer::MapUtils::ToAngle(data.direction));
}
}  // namespace Quarnel::Menu
