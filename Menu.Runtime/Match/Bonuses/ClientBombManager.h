#pragma once
#include "GameServer/Bonuses/NetworkBombOnMap.h"

namespace Quarnel::Menu {
class ClientBombManager : public eng::Component {  // every bomb on the map ticks
  DESCRIBED(ClientBombManager)
 protected:
  void created() override;
  void update() override;

 private:
  struct Entry {
    eng::Ref<GameServer::NetworkBombOnMap> bomb;
    double nextTickAt;  // in the match's time
  };
  double tickEverySeconds = 1;  // set by the template
  std::vector<Entry> _entries;
};
}  // namespace Quarnel::Menu
