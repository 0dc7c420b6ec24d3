#include "GameServer/Ai/AntiBulletAITask.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer/Ai/ShootingTasks.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
static constexpr double kCheckDelay = 0.2;  // seconds

AntiBulletAITask::AntiBulletAITask(AITaskPtr defaultTask) {
  SetDefaultTask(std::move(defaultTask));
  using Filter = HasEnemyAtForwardTankPredicate::EnemyFilterType;
  _antiBulletTask = std::make_shared<SequenceAITask>(std::vector<AITaskPtr>{
      _rotateAtTask,
      std::make_shared<ShotByConditionAITask>(std::make_unique<HasEnemyAtForwardTankPredicate>(Filter::Bullet))});
}
void AntiBulletAITask::OnUpdate() {
  AITaskStack::OnUpdate();
  if (Now() >= _nextCheckTime && (!_antiBulletTask->IsActive() || _antiBulletTask->IsCompleted()))
    Check();
}
void AntiBulletAITask::Check() {
  _nextCheckTime = Now() + kCheckDelay;
  const Direction view = tank()->TankMoving().ViewDirection();
  const Direction back = TankAIUtils::GetAbsoluteDirection(view, Direction::Down);
  const auto* bullet = dynamic_cast<NetworkBullet*>(TankAIUtils::FindNearEnemyAtDirection(*tank(), back, Distance));
  if (!bullet || bullet->ViewDirection() != view)
    return;
  _rotateAtTask->Direction = back;
  PushActiveTask(_antiBulletTask);
}
}  // namespace Quarnel::GameServer
