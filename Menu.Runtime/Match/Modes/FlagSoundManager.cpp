#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Modes/NetworkFlagCapturedBaseRoomObject.h"
#include "GameServer/Tanks/NetworkFlagObject.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class FlagSoundManager : public eng::Component {  // tells by ear what happens to the flags
  DESCRIBED(FlagSoundManager)
 protected:
  void created() override;
};

using GameServer::NetworkFlagCapturedBaseRoomObject;
using GameServer::NetworkFlagObject;

CLASS(FlagSoundManager, eng::Component) {}

static void Play(const char* clip) { GameSceneSoundPlayer::Instance().PlayOneShot(clip); }

void FlagSoundManager::created() {
  WhileStarted<NetworkFlagObject>(whileAlive(), [](NetworkFlagObject& flag, eng::Subscriptions& whileStarted) {
    whileStarted.on(flag.onSpawn, [](const auto&) { Play("flag_spawned"); });
    whileStarted.on(flag.onTeamIdChanged, [](int, int) { Play("flag_captured"); });
    whileStarted.on(flag.onRpcDelivered, [](const auto&) { Play("flag_delivered"); });
  });
  WhileStarted<NetworkFlagCapturedBaseRoomObject>(
      whileAlive(), [](NetworkFlagCapturedBaseRoomObject& zone, eng::Subscriptions& whileStarted) {
        whileStarted.on(zone.onCaptureProgressCurrentChanged, [next = 0.0](int now, int before) mutable {
          constexpr double kPause = 0.5;  // seconds
          const double time = eng::Context::current().clock.time;
          if (now <= before || time < next)
            return;
          next = time + kPause;
          Play("flag_capture_in_progress");
        });
      });
}
}  // namespace Quarnel::Menu
