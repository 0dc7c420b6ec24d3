// The changes that running bonuses make to the rules.
#pragma once
#include "GameServer.Map.Core/MapInstance.h"

namespace Quarnel::GameServer {
class IDamageHitHandle;
class NetworkTank;

class ITakeDamageHandler {
 public:
  virtual ~ITakeDamageHandler() = default;
  virtual bool IsIgnoreDamage() const = 0;                               // of the death zone
  virtual bool TakeBulletDamageCalculations(IDamageHitHandle& hit) = 0;  // in place of all damage; is the tank dead?
};
class IDamageHandler {
 public:
  virtual ~IDamageHandler() = default;
  virtual float DamageMultiplier(IDamageHitHandle& bullet, NetworkTank& tankTakeDamage) = 0;
};
class IDestructHandler {
 public:
  virtual ~IDestructHandler() = default;
  virtual bool IsCanDestruct(DestructibleType type) const = 0;
};
}  // namespace Quarnel::GameServer
