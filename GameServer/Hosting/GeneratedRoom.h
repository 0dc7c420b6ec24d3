// The order for a room of made-up players, "player_0" and on: to play without a backend.
#pragma once
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Rooms/RoomCreateData.h"

namespace Quarnel::GameServer {
struct GeneratedRoom {
  std::string roomId = "1";
  std::string mapName;  // "": one that is made for the mode
  MatchModeType matchModeType = MatchModeType::Deathmatch;
  int playersCount = 6;
  int firstNumber = 0;  // in the players' names
  bool enableBots = false;
  std::vector<std::string> humans = {"player_0"};  // the ids of the first players, who are never bots
  std::vector<std::string> nicknames;              // of the first players, for others to read
  std::optional<TankAIConfig> botConfig;
  bool teams = false;  // in death matches; the other modes always have them
  GameBulletType bullet = GameBulletType::None;
  std::vector<std::string> images = UsualImages();  // addresses of tanks' pictures, taken in turn
  TankCharacteristics tankCharacteristics{.Armor = 300000, .ShootSpeed = 100000, .Damage = 100000};
  bool enableSurvivalMode = true;          // no: nothing hurts after the main period
  std::optional<RoomTimings> roomTimings;  // none: the host's
  bool defaultBonusTasksEnabled = true;
  std::vector<MapBonusType> bonusBlacklist;
  CaptureFlagSettings captureFlagSettings;
  CaptureBaseSettings baseCaptureSettings;

  static GeneratedRoom AgainstBots();  // with tanks and bases that stand some hits

  // The options of a command line. An error names the option that is not known, or what it should be.
  void Set(std::string_view option, const std::string& value);
  std::string Help() const;  // a line for each, with what this room has
  void CheckMap() const;     // an error if there is no such map, or if it lacks what the mode needs

  static std::vector<std::string> UsualImages();
  std::string MapName() const;
  int GetTeamId(int index) const;
  PlayerData CreatePlayer(int index) const;
  RoomCreateData Request() const;  // asks the map how many teams have a base
};

// Leaves only so many seconds of the wait for others once all these players are there.
eng::Task<> BeginWithAll(eng::Ref<NetworkRoom> room, std::vector<std::string> humans, float countdown);
}  // namespace Quarnel::GameServer
