// The small enumerations of a match, with the numbers that travel.
#pragma once
#include <cstdint>
#include "Engine/Net/Wire.h"
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
enum class GameAction : std::uint8_t { Fire, MoveLeft, MoveRight, MoveUp, MoveDown, UseSlot1, UseSlot2 };
constexpr const char* names(GameAction) { return "Fire MoveLeft MoveRight MoveUp MoveDown UseSlot1 UseSlot2"; }
enum class WeaponType : std::int32_t { Bullet, Bomb, AirStrike, DeathZone };
enum class SoundEventType : std::int32_t { Hit, TankExplosion, TakeBonus, Shot, TimerTick, AirStrike };

enum class MatchModeType : std::int32_t { Deathmatch, CaptureFlag, BaseCapture };
constexpr const char* names(MatchModeType) { return "Deathmatch CaptureFlag BaseCapture"; }
enum class RoomStatus : std::int32_t { WaitFirstPlayer, PreGameWaiting, MainGamePeriod, CompleteGame };
enum class RoomGameSubStatus : std::int32_t { MainGame, AdditionalTime };

// A tank's booster, and what its bullets do.
enum class GameBulletType : std::int32_t { None = 1, ImproveDamage, Microstun, Slowdown, TransparentBullets };
constexpr const char* names(GameBulletType) { return "- None ImproveDamage Microstun Slowdown TransparentBullets"; }
enum class SuperBonusPerk : std::int32_t { SuperCrit, DoubleShot, Immortality, Dodger, None };

enum class MapBonusType : std::int32_t {
  Jump,
  Bomb,
  ExtraChance,
  Fly,
  Shield,
  TimeFreeze,
  SuperPower,
  AirStrike,
  Exp,
  Darkness
};
constexpr const char* names(MapBonusType) {
  return "Jump Bomb ExtraChance Fly Shield TimeFreeze SuperPower AirStrike Exp Darkness";
}
enum class BonusActivationType : std::int32_t {
  Auto,    // acts the moment it is taken
  Manual,  // waits in a slot for the player
  Passive
};
constexpr const char* names(BonusActivationType) { return "Auto Manual Passive"; }
}  // namespace Quarnel::GameServer

WIRE_RECORD(Quarnel::GameServer::Point, "Vector2Int", &Quarnel::GameServer::Point::x, &Quarnel::GameServer::Point::y)
WIRE_ENUM(Quarnel::GameServer::Direction, std::uint8_t, "Quarnel.GameServer.Scripts.RoomScripts.Data.Direction")
WIRE_ENUM(Quarnel::GameServer::GameAction, std::uint8_t, "Quarnel.Menu.GameAction")
WIRE_ENUM(Quarnel::GameServer::WeaponType, std::int32_t, "Quarnel.GameServer.Scripts.RoomScripts.Data.WeaponType")
WIRE_ENUM(Quarnel::GameServer::SoundEventType, std::int32_t, "Quarnel.GameServer.Scripts.Tanks.SoundEventType")
WIRE_ENUM(Quarnel::GameServer::MatchModeType, std::int32_t, "Quarnel.GameServer.Scripts.RoomScripts.MatchModeType")
WIRE_ENUM(Quarnel::GameServer::RoomStatus, std::int32_t, "Quarnel.GameServer.Scripts.RoomScripts.RoomStatus")
WIRE_ENUM(Quarnel::GameServer::RoomGameSubStatus, std::int32_t,
          "Quarnel.GameServer.Scripts.RoomScripts.RoomGameSubStatus")
WIRE_ENUM(Quarnel::GameServer::GameBulletType, std::int32_t, "Quarnel.GameServer.Scripts.Tanks.GameBulletType")
WIRE_ENUM(Quarnel::GameServer::SuperBonusPerk, std::int32_t,
          "Quarnel.GameServer.Scripts.RoomScripts.Bonus.Super.SuperBonusPerk")
