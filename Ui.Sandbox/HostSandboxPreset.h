// A developer's wishes for a new room: players at chosen places, and bonuses.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/FieldText.h"
#include "GameServer/Hosting/GeneratedRoom.h"

namespace Quarnel::Menu {
using namespace GameServer;

struct PlayerPreset {
  std::string playerId;  // the generated nickname, such as player_2
  std::optional<Point> pos;
  std::optional<Direction> view;
  std::optional<TankCharacteristics> tankCharacteristics;
  std::optional<int> team;
  bool bot = false;  // drives it, though it is a player's place
};
struct BonusPreset {
  bool enabled = true;
  MapBonusType bonusType = MapBonusType::Jump;
  Point pos;
};

class HostSandboxPreset : public GeneratedRoom {  // what it says of the room itself counts only when it is applied
  DESCRIBED(HostSandboxPreset)
 public:
  std::vector<PlayerPreset> players;
  bool enableBonuses = false;
  std::vector<BonusPreset> bonuses;  // up to the first one that is not enabled
};
}  // namespace Quarnel::Menu

namespace eng {
template <>
struct TextOf<Quarnel::GameServer::TankCharacteristics> {
  static bool read(const Reading&, std::string_view text, Quarnel::GameServer::TankCharacteristics& value);
  static std::string expected(const Reading&) {
    return "such as 'armour 300000 damage 25000'; also speed, reload, ricochet, luck and time-bonus";
  }
};
template <>
struct TextOf<std::optional<Quarnel::GameServer::RoomTimings>> {
  static bool read(const Reading&, std::string_view text, std::optional<Quarnel::GameServer::RoomTimings>& value);
  static std::string expected(const Reading&) { return "seconds, such as 'wait 15 safe 3 main 300'"; }
};
template <>
struct TextOf<std::optional<Quarnel::GameServer::TankAIConfig>> {
  static bool read(const Reading&, std::string_view text, std::optional<Quarnel::GameServer::TankAIConfig>& value);
  static std::string expected(const Reading&) {
    return "such as 'canMove yes canShoot no'; also moveToAggressor, rotateToEnemy and maxTargetLockTime";
  }
};
template <>
struct TextOf<Quarnel::GameServer::CaptureFlagSettings> {
  static bool read(const Reading&, std::string_view text, Quarnel::GameServer::CaptureFlagSettings& value);
  static std::string expected(const Reading&) { return "such as 'flags 3 extra 60'"; }
};
template <>
struct TextOf<Quarnel::GameServer::CaptureBaseSettings> {
  static bool read(const Reading&, std::string_view text, Quarnel::GameServer::CaptureBaseSettings& value);
  static std::string expected(const Reading&) { return "such as 'health 5 respawns 10 teams 3 extra 60'"; }
};
// "player_2 at 10 20 view Up armour 300000 damage 25000 team 1 bot", all but the id when wanted
template <>
struct TextOf<Quarnel::Menu::PlayerPreset> {
  static bool read(const Reading&, std::string_view text, Quarnel::Menu::PlayerPreset& value);
  static std::string expected(const Reading&) { return "such as 'player_2 at 10 20 view Up damage 25000 team 1 bot'"; }
};
// "Shield at 10 20", or "off Shield at 10 20"
template <>
struct TextOf<Quarnel::Menu::BonusPreset> {
  static bool read(const Reading&, std::string_view text, Quarnel::Menu::BonusPreset& value);
  static std::string expected(const Reading&) { return "such as 'Shield at 10 20'"; }
};
}  // namespace eng
