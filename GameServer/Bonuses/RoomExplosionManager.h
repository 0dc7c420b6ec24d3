#pragma once
#include "GameServer/Bonuses/NetworkExplosionObject.h"
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer {
class RoomExplosionManager : public eng::Component {
  DESCRIBED(RoomExplosionManager)
 public:
  NetworkExplosionObject* CreateAt(Point point, NetworkTank* owner, int radius);

 private:
  // Set by the template:
  eng::Ref<NetworkRoom> _room;
  const eng::Template* _explosionTemplate = nullptr;
};
}  // namespace Quarnel::GameServer
