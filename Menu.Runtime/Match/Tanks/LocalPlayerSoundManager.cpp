#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class LocalPlayerSoundManager : public BattleDataModelViewBase {  // the engine of the own tank
  DESCRIBED(LocalPlayerSoundManager)
 protected:
  void becameActive() override;
  void becameInactive() override;
};

CLASS(LocalPlayerSoundManager, eng::Component) {}

enum class Engine { Silent, Idle, Moving };
static Engine StateOf(const BattleDataModel::Tank& tank) {
  if (!tank)
    return Engine::Silent;
  // A tank that is stopped on its way, by ice or by the end of the match, is still short of its destination.
  return tank->TankMoving().IsMovingNow() && tank->TankStatus().MayDrive() ? Engine::Moving : Engine::Idle;
}
void LocalPlayerSoundManager::becameActive() {
  on([] { return StateOf(battleDataModel().LivingLocalPlayer()); },
     [](Engine now) {
       auto& player = GameSceneSoundPlayer::Instance();
       switch (now) {
         case Engine::Silent: return player.StopPlayTankEngine();
         case Engine::Idle: return player.PlayTankIdle();
         case Engine::Moving: return player.PlayTankMoving();
       }
     });
}
void LocalPlayerSoundManager::becameInactive() { GameSceneSoundPlayer::Instance().StopPlayTankEngine(); }
}  // namespace Quarnel::Menu
