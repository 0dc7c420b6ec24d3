// What a developer wants to find in a new room: players at chosen places, and bonuses.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/FieldText.h"
#include "GameServer/Hosting/GeneratedRoom.h"

namespace Quarnel::Menu {
using namespace GameServer;

struct PlayerPreset {
  std::string playerId;  // a generated one, such as player_2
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

class HostSandboxPreset {
  DESCRIBED(HostSandboxPreset)
 public:
  std::string mapName;
  MatchModeType matchModeType = MatchModeType::Deathmatch;
  int playersCount = 6;
  bool enableSurvivalMode = true, teams = false, enableBonuses = false;
  RoomTimings roomTimings;
  TankCharacteristics tankCharacteristics = GeneratedRoom().tankCharacteristics;
  CaptureFlagSettings captureFlagSettings;
  CaptureBaseSettings baseCaptureSettings;
  std::vector<PlayerPreset> players;
  std::vector<BonusPreset> bonuses;  // up to the first one that is not enabled
};
}  // namespace Quarnel::Menu

namespace eng {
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
