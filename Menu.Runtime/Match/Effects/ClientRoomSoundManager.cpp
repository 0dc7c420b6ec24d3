#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class ClientRoomSoundManager : public eng::Component {  // plays what the match server lets everybody hear
  DESCRIBED(ClientRoomSoundManager)
 protected:
  void created() override;
};

using GameServer::NetworkRoom;
using GameServer::SoundEventType;

CLASS(ClientRoomSoundManager, eng::Component) {}

static void OnSoundEvent(SoundEventType type) {
  const auto& player = GameSceneSoundPlayer::Instance();
  switch (type) {
    case SoundEventType::Hit: return player.PlayHitBullet();
    case SoundEventType::TankExplosion: return player.PlayExplosionTank();
    case SoundEventType::TakeBonus: return player.PlayTakeBonus();
    case SoundEventType::Shot: return player.PlayShot();
    case SoundEventType::TimerTick: return player.PlayTimerTick();
    case SoundEventType::AirStrike: return;  // one hears its hit
  }
}
void ClientRoomSoundManager::created() {
  WhileStarted<NetworkRoom>(whileAlive(), [](NetworkRoom& room, eng::Subscriptions& whileStarted) {
    whileStarted.on(room.onSoundEvent, OnSoundEvent);
  });
}
}  // namespace Quarnel::Menu
