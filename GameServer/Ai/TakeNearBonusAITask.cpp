#include "GameServer/Ai/TakeNearBonusAITask.h"
#include "Common/MathUtils.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer.Ai.Core/PoolSupport.h"
#include "GameServer/Ai/ShootingTasks.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Bonuses/NetworkBonusContainer.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"

namespace Quarnel::GameServer {
static constexpr int kReach = 24;         // cells
static constexpr double kCheckDelay = 1;  // seconds

TakeNearBonusAITask::TakeNearBonusAITask(AITaskPtr defaultTask) {
  SetDefaultTask(std::move(defaultTask));
  _compositeTask = std::make_shared<CompositeAITask>(std::vector<AITaskPtr>{
      _moveAtPathAITask, std::make_shared<ShotByConditionAITask>(std::make_unique<HasEnemyAtForwardTankPredicate>())});
}
void TakeNearBonusAITask::OnUpdate() {
  AITaskStack::OnUpdate();
  const bool underWay = _moveAtPathAITask->IsActive() && !_moveAtPathAITask->IsCompleted();
  if (!underWay && (tank()->GridPoint() != _lastPoint || Now() >= _nextCheckTime))
    Check();
}
void TakeNearBonusAITask::Check() {
  _nextCheckTime = Now() + kCheckDelay;
  _lastPoint = tank()->GridPoint();
  const NetworkBonusContainer* container = FindContainer();
  if (!container) {
    if (_compositeTask->IsActive() && !_moveAtPathAITask->IsActive())
      RemoveTask(_compositeTask);  // the way was blocked, and nothing is left to fetch
    return;
  }
  const Direction way = TankAIUtils::GetViewDirection(_lastPoint, container->GridPoint());
  const int steps = Common::MathUtils::GetManhattanDistance(tank()->Volume(), container->Volume()) + 1;
  const Point step = MapUtils::GetDirectionVector(way);
  _moveAtPathAITask->Path = {_lastPoint, _lastPoint + Point{step.x * steps, step.y * steps}};
  if (_compositeTask->IsActive()) {
    _compositeTask->Stop();
    _compositeTask->Start();
  } else {
    PushActiveTask(_compositeTask);
  }
}
const NetworkBonusContainer* TakeNearBonusAITask::FindContainer() const {
  const auto objects = PoolSupport<NetworkRoom::Objects>::Get();
  objects->clear();
  TankAIUtils::GetObjectsForDirectMoveNonAlloc(*tank(), kReach, *objects);
  for (NetworkRoomObject* object : *objects)
    if (auto* container = dynamic_cast<NetworkBonusContainer*>(object))
      if (const NetworkTankBonus* bonus = container->payload();
          bonus &&
          (bonus->BonusActivationType() != BonusActivationType::Manual || tank()->TankBonuses().Bonuses.size() <= 1))
        return container;
  return nullptr;
}
}  // namespace Quarnel::GameServer
