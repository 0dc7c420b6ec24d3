// One player of a room.
#pragma once
#include "GameServer.Records/TankInfo.h"

namespace Quarnel::GameServer {
struct TankAIConfig {
  bool canMove = true;
  bool canShoot = true;
  bool moveToAggressor = false;
  bool rotateToEnemy = true;
  float maxTargetLockTime = 15;  // seconds
  bool operator==(const TankAIConfig&) const = default;
};

struct PlayerData {
  std::optional<std::string> nickname;
  std::optional<std::string> userId;    // of the account
  std::optional<std::string> playerId;  // within the match; whoever knows it can take this player's place
  std::optional<TankInfo> tank;
  bool bot = false;
  std::optional<TankAIConfig> botConfig;
  std::int32_t team = 0;  // 0: none
  bool operator==(const PlayerData&) const = default;
};

// Two players are on the same side only when both have a side.
constexpr bool IsSameTeam(std::int32_t a, std::int32_t b) { return a == b && a != 0; }
}  // namespace Quarnel::GameServer

WIRE_RECORD(Quarnel::GameServer::TankAIConfig, "Quarnel.GameServer.Scripts.Tanks.Ai.TankBehavior.TankAIConfig",
            &Quarnel::GameServer::TankAIConfig::canMove, &Quarnel::GameServer::TankAIConfig::canShoot,
            &Quarnel::GameServer::TankAIConfig::moveToAggressor, &Quarnel::GameServer::TankAIConfig::rotateToEnemy,
            &Quarnel::GameServer::TankAIConfig::maxTargetLockTime)
WIRE_RECORD(Quarnel::GameServer::PlayerData, "Quarnel.GameServer.Scripts.RoomScripts.Data.PlayerData",
            &Quarnel::GameServer::PlayerData::nickname, &Quarnel::GameServer::PlayerData::userId,
            &Quarnel::GameServer::PlayerData::playerId, &Quarnel::GameServer::PlayerData::tank,
            &Quarnel::GameServer::PlayerData::bot, &Quarnel::GameServer::PlayerData::botConfig,
            &Quarnel::GameServer::PlayerData::team)
