#pragma once
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::Menu {
struct PlayerData {  // a player of the match, as its views hand him on; the rooms have a record of the same name
  const eng::Ref<GameServer::NetworkTank> tank;
};
}  // namespace Quarnel::Menu
