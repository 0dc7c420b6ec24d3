#include "Ui.Sandbox/HostSandboxPreset.h"
#include <algorithm>
#include <span>
#include <sstream>
#include <variant>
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
template <class T>
struct Member {
  std::string_view name;
  std::variant<std::int32_t T::*, float T::*, bool T::*> at;
};
static void readValue(std::istream& from, bool& value) {
  std::string word;
  from >> word;
  value = word == "yes";
  if (!value && word != "no")
    from.setstate(std::ios::failbit);
}
static void readValue(std::istream& from, auto& value) { from >> value; }
template <class T>
static bool readMember(std::istream& from, std::string_view name, T& value, std::span<const Member<T>> members) {
  const auto member = std::ranges::find(members, name, &Member<T>::name);
  if (member == members.end())
    return false;
  std::visit([&](auto at) { readValue(from, value.*at); }, member->at);
  return true;
}
template <class T>
static bool readMembers(std::string_view text, T& value, std::span<const Member<T>> members) {
  std::istringstream from{std::string(text)};
  for (std::string word; from >> word;)
    if (!readMember(from, word, value, members))
      return false;
  return from.eof();
}

using Stats = TankCharacteristics;
static constexpr Member<Stats> kStats[] = {{"speed", &Stats::Speed},         {"armour", &Stats::Armor},
                                           {"ricochet", &Stats::Ricochet},   {"reload", &Stats::ShootSpeed},
                                           {"damage", &Stats::Damage},       {"luck", &Stats::Luck},
                                           {"time-bonus", &Stats::TimeBonus}};
static constexpr Member<RoomTimings> kTimings[] = {{"wait", &RoomTimings::delayWaitOtherUsers},
                                                   {"safe", &RoomTimings::invincibilityTimeBeforeGameTimer},
                                                   {"main", &RoomTimings::mainGameTimer}};
static constexpr Member<CaptureFlagSettings> kFlags[] = {{"extra", &CaptureFlagSettings::additionTime},
                                                         {"flags", &CaptureFlagSettings::flagsForWin}};
static constexpr Member<CaptureBaseSettings> kBases[] = {{"extra", &CaptureBaseSettings::additionTime},
                                                         {"health", &CaptureBaseSettings::baseHealth},
                                                         {"respawns", &CaptureBaseSettings::teamRespawnCount},
                                                         {"teams", &CaptureBaseSettings::teamsCount}};
static constexpr Member<TankAIConfig> kBots[] = {{"canMove", &TankAIConfig::canMove},
                                                 {"canShoot", &TankAIConfig::canShoot},
                                                 {"moveToAggressor", &TankAIConfig::moveToAggressor},
                                                 {"rotateToEnemy", &TankAIConfig::rotateToEnemy},
                                                 {"maxTargetLockTime", &TankAIConfig::maxTargetLockTime}};
bool eng::TextOf<Stats>::read(const Reading&, std::string_view text, Stats& value) {
  return readMembers<Stats>(text, value, kStats);
}
bool eng::TextOf<std::optional<RoomTimings>>::read(const Reading&, std::string_view text,
                                                   std::optional<RoomTimings>& value) {
  return readMembers<RoomTimings>(text, value.emplace(), kTimings);
}
bool eng::TextOf<std::optional<TankAIConfig>>::read(const Reading&, std::string_view text,
                                                    std::optional<TankAIConfig>& value) {
  return readMembers<TankAIConfig>(text, value.emplace(), kBots);
}
bool eng::TextOf<CaptureFlagSettings>::read(const Reading&, std::string_view text, CaptureFlagSettings& value) {
  return readMembers<CaptureFlagSettings>(text, value, kFlags);
}
bool eng::TextOf<CaptureBaseSettings>::read(const Reading&, std::string_view text, CaptureBaseSettings& value) {
  return readMembers<CaptureBaseSettings>(text, value, kBases);
}
bool eng::TextOf<PlayerPreset>::read(const Reading&, std::string_view text, PlayerPreset& value) {
  std::istringstream from{std::string(text)};
  from >> value.playerId;
  for (std::string word; from >> word;) {
    auto stats = value.tankCharacteristics.value_or(GeneratedRoom().tankCharacteristics);
    if (readMember<Stats>(from, word, stats, kStats))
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
ASSET(HostSandboxPreset) {
  c.field("mapName", &Self::mapName).field("matchModeType", &Self::matchModeType);
  c.field("playersCount", &Self::playersCount).field("enableSurvivalMode", &Self::enableSurvivalMode);
  c.field("roomTimings", &Self::roomTimings).field("captureFlagSettings", &Self::captureFlagSettings);
  c.field("baseCaptureSettings", &Self::baseCaptureSettings);
  c.field("teams", &Self::teams).field("tankCharacteristics", &Self::tankCharacteristics);
  c.field("bullet", &Self::bullet).field("botConfig", &Self::botConfig).field("bonusBlacklist", &Self::bonusBlacklist);
  c.field("defaultBonusTasksEnabled", &Self::defaultBonusTasksEnabled).field("enableBonuses", &Self::enableBonuses);
  c.field("players", &Self::players).field("bonuses", &Self::bonuses);
}
}  // namespace Quarnel::Menu
