#include "GameServer/Ai/TankPredicates.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer {
bool HasBulletTargetOnForwardTankPredicate::Test(const NetworkTank& tank) const {
  return TankAIUtils::HasBulletTargetOnForward(tank, Distance);
}
bool HasEnemyAtForwardTankPredicate::Test(const NetworkTank& tank) const {
  NetworkRoomObject* enemy = TankAIUtils::FindNearEnemyAtDirection(tank, tank.TankMoving().ViewDirection(), Distance);
  switch (EnemyFilter) {
    case EnemyFilterType::Any: return enemy;
    case EnemyFilterType::Bullet: return dynamic_cast<NetworkBullet*>(enemy);
    case EnemyFilterType::Tank: return dynamic_cast<NetworkTank*>(enemy);
  }
  return false;
}
bool HasObstacleAtPathTankPredicate::Test(const NetworkTank& tank) const {
  const auto next = GetNextPoint ? GetNextPoint() : std::nullopt;
  if (!next)
    return false;
  const Direction way = TankAIUtils::GetViewDirection(tank.GridPoint(), *next);
  if (way == Direction::None || way != tank.TankMoving().ViewDirection())
    return false;
  const int distance = MapUtils::GetDistanceByDir(*next - tank.TankShooting().GetShootPoint(), way);
  return TankAIUtils::HasBulletTargetOnForward(tank, distance + 1);
}
}  // namespace Quarnel::GameServer
