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
}  // namespace Quarnel::GameServer

template <>
struct eng::Wire<Quarnel::GameServer::TankAIConfig> {
  using Config = Quarnel::GameServer::TankAIConfig;
  using Switches =
      RecordWire<Config, &Config::canMove, &Config::canShoot, &Config::moveToAggressor, &Config::rotateToEnemy>;
  static std::string name() { return "Quarnel.GameServer.Scripts.Tanks.Ai.TankBehavior.TankAIConfig"; }
  static void write(Writer& w, const Config& v) {
    Switches::write(w, v);
    w.put(v.maxTargetLockTime);
  }
  static void read(Reader& r, Config& v) {
    Switches::read(r, v);
    v.maxTargetLockTime = r.get<float>();
    if (!std::isfinite(v.maxTargetLockTime))
      throw BadData("maxTargetLockTime is no number");
  }
  static void check(const Config& v) {  // any span of time: a huge one stands for ever
    if (!std::isfinite(v.maxTargetLockTime))
      throw std::out_of_range("maxTargetLockTime is no number");
  }
};
WIRE_RECORD(Quarnel::GameServer::PlayerData, "Quarnel.GameServer.Scripts.RoomScripts.Data.PlayerData",
            &Quarnel::GameServer::PlayerData::nickname, &Quarnel::GameServer::PlayerData::userId,
            &Quarnel::GameServer::PlayerData::playerId, &Quarnel::GameServer::PlayerData::tank,
            &Quarnel::GameServer::PlayerData::bot, &Quarnel::GameServer::PlayerData::botConfig,
            &Quarnel::GameServer::PlayerData::team)
