#include "GameServer/Tanks/NetworkTanksInMap.h"
#include <algorithm>
#include "Engine/Net/Describe.h"
#include "Engine/Net/NetServer.h"

namespace Quarnel::GameServer {
CLASS(NetworkTanksInMap, eng::NetComponent) {}

std::vector<NetworkTank*> NetworkTanksInMap::Tanks() const {
  std::vector<NetworkTank*> all;
  for (auto& tank : _tanks)
    if (tank)
      all.push_back(tank.get());
  return all;
}
void NetworkTanksInMap::AddTank(NetworkTank& tank) {
  if (std::ranges::find(_tanks, eng::Ref(&tank)) == _tanks.end())
    _tanks.push_back(&tank);
}
void NetworkTanksInMap::RemoveTank(NetworkTank& tank) { std::erase(_tanks, eng::Ref(&tank)); }
void NetworkTanksInMap::RemoveAllTanks() {
  if (!eng::the<eng::NetServer>().active())
    return;
  for (NetworkTank* tank : Tanks()) {
    eng::the<eng::NetServer>().unspawn(tank->object());
    tank->object().destroy();
  }
}
}  // namespace Quarnel::GameServer
