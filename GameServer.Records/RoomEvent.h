// The log of what happens in a room's match.
#pragma once
#include <functional>
#include <variant>
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::GameServer {
struct RoomEventData {
  struct PlayerConnect {
    std::string PlayerId;
  };
  struct PlayerDisconnect {
    std::string PlayerId;
  };
  struct Ricochet {
    std::string DamagerPlayerId, ReceiverPlayerId;
    WeaponType Weapon;
  };
  struct TakeDamage {
    std::string AttackerPlayerId, ReceiverPlayerId;
    bool Crit;
    std::int32_t Damage;
    WeaponType Weapon;
  };
  struct TankDestroy {
    std::string KillerPlayerId, TargetPlayerId;
    WeaponType Weapon;
  };
  struct TakeBonus {
    std::string PlayerId;
    MapBonusType BonusType;
  };
  struct UseBonus {  // also a resurrection by an extra chance
    std::string PlayerId;
    MapBonusType BonusType;
  };
  using Any = std::variant<PlayerConnect, PlayerDisconnect, Ricochet, TakeDamage, TankDestroy, TakeBonus, UseBonus>;
};

struct RoomEvent {
  std::int32_t Time = 0;  // whole seconds since the game started, 0 before
  RoomEventData::Any EventData;
  std::string Name() const;      // "player_connect"
  std::string ToString() const;  // "Time: 12, EventData: PlayerConnect"
  // The kind, and behind it the event as JSON: PlayerConnect{"Time":0,...}. `nameOf` gives another name for a player's
  // id, which opens the match to anybody who reads it.
  std::string LogText(const std::function<std::string(const std::string&)>& nameOf = {}) const;
};
}  // namespace Quarnel::GameServer
