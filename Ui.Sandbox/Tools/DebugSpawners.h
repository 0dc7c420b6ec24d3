// Tools that put bombs and bonuses onto the map.
#pragma once
#include "Engine/Ui/Ui.h"
#include "GameServer/Bonuses/BonusTemplates.h"
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class DebugSpawnBombManager : public DebugTool {  // alt and a click: a bomb, or the end of the one that lies there
  DESCRIBED(DebugSpawnBombManager)
 public:
  void SpawnAt(const eng::Vec3& worldPosition);

 protected:
  void created() override;
};

class DebugSpawnBonusManager : public DebugTool {  // ctrl and a click: the selected bonus; with shift in a free place
  DESCRIBED(DebugSpawnBonusManager)
 public:
  std::vector<std::string> GetBonuses() const;       // "None" alone when there are none
  void Select(int index);                            // of these
  void Spawn();                                      // into every room
  const eng::Template* selectedTankBonus = nullptr;  // these three: set by the template, and by tools
  bool spawnOnPlayer = false;                        // else in the middle of the map
  std::string playerId = "player_0";

 protected:
  void created() override;

 private:
  eng::Part<eng::DropDown> choice{this, "bonuses", eng::Optional};
  void SpawnUnderMouse(bool overlapped);
  GameServer::Point GetSpawnPoint(GameServer::NetworkRoom& room);
  const GameServer::BonusTemplates* _bonusTemplates = nullptr;  // set by the template
  std::optional<eng::Vec3> _worldSpawnPosition;                 // for the next spawning, in the first room
  bool spawnOverlapped = false;
};
}  // namespace Quarnel::Menu
