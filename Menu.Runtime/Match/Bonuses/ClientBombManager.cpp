#include <algorithm>
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Bonuses/NetworkBombOnMap.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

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

using GameServer::NetworkBombOnMap;

CLASS(ClientBombManager, eng::Component) { c.field("tickEverySeconds", &Self::tickEverySeconds); }
void ClientBombManager::created() {
  WhileStarted<NetworkBombOnMap>(whileAlive(), [this](NetworkBombOnMap& bomb, eng::Subscriptions& whileStarted) {
    const eng::Ref<NetworkBombOnMap> ref(&bomb);
    _entries.push_back({ref, eng::netTime() + tickEverySeconds});
    whileStarted.atEnd([this, ref] { std::erase_if(_entries, [&](const Entry& entry) { return entry.bomb == ref; }); });
    whileStarted.on(bomb.onSpawn, [this, ref](const auto&) {
      GameSceneSoundPlayer::Instance().PlayBombTick();
      const auto found = std::ranges::find(_entries, ref, &Entry::bomb);
      if (found != _entries.end())
        found->nextTickAt = eng::netTime() + tickEverySeconds;
    });
  });
}
void ClientBombManager::update() {
  for (Entry& entry : _entries)
    if (entry.nextTickAt <= eng::netTime()) {
      entry.nextTickAt += tickEverySeconds;
      GameSceneSoundPlayer::Instance().PlayBombTick();
    }
}
}  // namespace Quarnel::Menu
