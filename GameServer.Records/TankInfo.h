// The figures that a player's tank brings into a match.
#pragma once
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::GameServer {
// All stats in thousandths: 100000 means 100.0. Chances are out of 100000.
struct TankCharacteristics {
  std::int32_t Speed = 100000;
  std::int32_t Armor = 100000;  // hit points
  std::int32_t Ricochet = 0;    // chance
  std::int32_t ShootSpeed = 0;
  std::int32_t Damage = 30000;  // of each bullet
  std::int32_t Luck = 0;        // chance of a critical hit
  std::int32_t TimeBonus = 0;   // more time for every bonus, in thousandths of a second
  bool operator==(const TankCharacteristics&) const = default;

  static constexpr eng::Vec2 SpeedMinMaxInDoc{80000, 130000};
  static constexpr eng::Vec2 SpeedMinMaxInGame{0.2f, 0.1f};  // seconds a cell
  static constexpr eng::Vec2 RateOfFireMinMaxInDoc{90000, 120000};
  static constexpr eng::Vec2 RateOfFireMinMaxInGameSec{1.5f, 1.0f};  // seconds between shots
  static constexpr float CriticalDamageMultiplier = 1.5f;
};

struct TankInfo {
  GameBulletType tankBuster = GameBulletType(0);
  SuperBonusPerk superBonusPerk = SuperBonusPerk::SuperCrit;
  std::optional<std::string> urlToImageTank;
  std::optional<TankCharacteristics> tankCharacteristics;
  std::int32_t rank = 0;
  bool operator==(const TankInfo&) const = default;
};
}  // namespace Quarnel::GameServer

WIRE_RECORD(Quarnel::GameServer::TankCharacteristics, "Quarnel.GameServer.Scripts.Tanks.TankCharacteristics",
            &Quarnel::GameServer::TankCharacteristics::Speed, &Quarnel::GameServer::TankCharacteristics::Armor,
            &Quarnel::GameServer::TankCharacteristics::Ricochet, &Quarnel::GameServer::TankCharacteristics::ShootSpeed,
            &Quarnel::GameServer::TankCharacteristics::Damage, &Quarnel::GameServer::TankCharacteristics::Luck,
            &Quarnel::GameServer::TankCharacteristics::TimeBonus)
WIRE_RECORD(Quarnel::GameServer::TankInfo, "Quarnel.GameServer.Scripts.RoomScripts.Data.TankInfo",
            &Quarnel::GameServer::TankInfo::tankBuster, &Quarnel::GameServer::TankInfo::superBonusPerk,
            &Quarnel::GameServer::TankInfo::urlToImageTank, &Quarnel::GameServer::TankInfo::tankCharacteristics,
            &Quarnel::GameServer::TankInfo::rank)
