#include "Ui.Sandbox/HostSandboxPreset.h"
#include <sstream>
#include "Engine/Scene/Describe.h"

using namespace Quarnel::Menu;

template <class T>
static bool readName(std::istream& from, T& value) {
  std::string name;
  from >> name;
  const int index = eng::indexIn(names(T()), name);
  value = static_cast<T>(index);
  return index >= 0;
}
static bool readStat(std::istream& from, std::string_view name, TankCharacteristics& stats) {
  if (name == "armour")
    from >> stats.Armor;
  else if (name == "damage")
    from >> stats.Damage;
  else
    return false;
  return true;
}
bool eng::TextOf<TankCharacteristics>::read(const Reading&, std::string_view text, TankCharacteristics& value) {
  std::istringstream from{std::string(text)};
  for (std::string word; from >> word;)
    if (!readStat(from, word, value))
      return false;
  return from.eof();
}
bool eng::TextOf<PlayerPreset>::read(const Reading&, std::string_view text, PlayerPreset& value) {
  std::istringstream from{std::string(text)};
  from >> value.playerId;
  for (std::string word; from >> word;) {
    auto stats = value.tankCharacteristics.value_or(GeneratedRoom().tankCharacteristics);
    if (readStat(from, word, stats))
      value.tankCharacteristics = stats;
    else if (word == "at")
      from >> value.pos.emplace().x >> value.pos->y;
    else if (word == "view") {
      if (!readName(from, value.view.emplace()))
        return false;
    } else if (word == "team")
      from >> value.team.emplace();
    else if (word == "bot")
      value.bot = true;
    else
      return false;
  }
  return !value.playerId.empty() && from.eof();
}
bool eng::TextOf<BonusPreset>::read(const Reading&, std::string_view text, BonusPreset& value) {
  value.enabled = !text.starts_with("off ");
  std::istringstream from{std::string(text.substr(value.enabled ? 0 : 4))};
  std::string at;
  return readName(from, value.bonusType) && from >> at >> value.pos.x >> value.pos.y && at == "at";
}

namespace Quarnel::Menu {
ASSET(HostSandboxPreset, "Quarnel.Menu.Scripts.Sandbox.HostSandboxPreset") {
  c.field("mapName", &Self::mapName).field("matchModeType", &Self::matchModeType);
  c.field("playersCount", &Self::playersCount).field("enableSurvivalMode", &Self::enableSurvivalMode);
  c.field("teams", &Self::teams).field("tankCharacteristics", &Self::tankCharacteristics);
  c.field("enableBonuses", &Self::enableBonuses);
  c.field("players", &Self::players).field("bonuses", &Self::bonuses);
}
}  // namespace Quarnel::Menu
