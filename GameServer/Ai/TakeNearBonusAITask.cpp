#include "GameServer/Ai/TakeNearBonusAITask.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer/Ai/ShootingTasks.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Bonuses/NetworkBonusContainer.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
static constexpr int kReach = 24;         // cells
static constexpr double kBonusDelay = 1;  // seconds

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
  _nextCheckTime = Now() + kBonusDelay;
  _lastPoint = tank()->GridPoint();
  const std::optional<Point> end = FindBonus();
  if (!end) {
    if (_compositeTask->IsActive())
      RemoveTask(_compositeTask);  // the way was blocked, and nothing is left to fetch
    return;
  }
  _moveAtPathAITask->Path = {_lastPoint, *end};
  PushActiveTask(_compositeTask);
}
std::optional<Point> TakeNearBonusAITask::FindBonus() const {
  for (const Direction way : TankAIUtils::ClockwiseFromAnywhere()) {
    const TankAIUtils::FoundObjects objects;
    TankAIUtils::GetObjectsForDirectMoveNonAlloc(*tank(), way, kReach, *objects);
    for (NetworkRoomObject* object : objects)
      if (auto* container = dynamic_cast<NetworkBonusContainer*>(object); container && IsWanted(*container))
        if (const auto end = WayTo(*container, way))
          return end;
  }
  return {};
}
bool TakeNearBonusAITask::IsWanted(const NetworkBonusContainer& container) const {
  const NetworkTankBonus* bonus = container.payload();
  return bonus &&
         (bonus->BonusActivationType() != BonusActivationType::Manual || tank()->TankBonuses().Bonuses.size() <= 1);
}
std::optional<Point> TakeNearBonusAITask::WayTo(const NetworkBonusContainer& container, Direction way) const {
  Point at = tank()->GridPoint();
  for (; !tank()->GetVolumeAtPoint(at).Overlaps(container.Volume()); at = MapUtils::GetNextPoint(at, way))
    if (!tank()->TankMoving().IsCanMove(at, way))
      return {};
  return at;
}
}  // namespace Quarnel::GameServer
