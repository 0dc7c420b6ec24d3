#pragma once
#include "GameServer/Bonuses/NetworkExplosionObject.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"

namespace Quarnel::Menu {
class ClientExplosionManager : public eng::Component {  // explosions, and the waves that run from them
  DESCRIBED(ClientExplosionManager)
 protected:
  void created() override;

 private:
  void OnExplode(const GameServer::NetworkExplosionObject& explosion);
  void OnBlastWave(const GameServer::BlastWaveData& data);
  const eng::Template *_explosionTemplate = nullptr,
                      *_explosionWaveTemplate = nullptr;  // these three: set by the scene
  eng::Ref<GenericViewPool> _pool;
};
}  // namespace Quarnel::Menu
