// Questions about a tank that decide whether its bot fires.
#pragma once
#include <functional>
#include <optional>
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
class NetworkTank;

class ITankPredicate {
 public:
  virtual ~ITankPredicate() = default;
  virtual bool Test(const NetworkTank& tank) const = 0;
};

// A bullet fired now would break or hit something.
struct HasBulletTargetOnForwardTankPredicate final : ITankPredicate {
  int Distance = 1000;  // cells
  bool Test(const NetworkTank& tank) const override;
};

// There is something to hit ahead, and no wall before it.
struct HasEnemyAtForwardTankPredicate final : ITankPredicate {
  enum class EnemyFilterType { Any = 0, Bullet = 2, Tank = 4 };
  explicit HasEnemyAtForwardTankPredicate(EnemyFilterType filter = EnemyFilterType::Any) : EnemyFilter(filter) {}
  int Distance = 1000;  // cells
  EnemyFilterType EnemyFilter;
  bool Test(const NetworkTank& tank) const override;
};

// Something lies between the tank and the next point of its way that a bullet would break or hit.
struct HasObstacleAtPathTankPredicate final : ITankPredicate {
  std::function<std::optional<Point>()> GetNextPoint;
  bool Test(const NetworkTank& tank) const override;
};
}  // namespace Quarnel::GameServer
