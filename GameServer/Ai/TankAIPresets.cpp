#include "GameServer/Ai/TankAIPresets.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer.Ai.Core/AITaskSwitches.h"
#include "GameServer.Ai.Core/AITaskTimers.h"
#include "GameServer.Ai.Core/FullOverlappedTaskStack.h"
#include "GameServer/Ai/AntiBulletAITask.h"
#include "GameServer/Ai/AttackNearEnemyTaskStack.h"
#include "GameServer/Ai/DodgeTaskStack.h"
#include "GameServer/Ai/DrivingTasks.h"
#include "GameServer/Ai/FlagDutyTaskStack.h"
#include "GameServer/Ai/HitTriggerTaskStack.h"
#include "GameServer/Ai/PathFindingAITask.h"
#include "GameServer/Ai/TakeNearBonusAITask.h"
#include "GameServer/Ai/UseManualBonusAITasks.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer::TankAIPresets {
using Tasks = std::vector<AITaskPtr>;
template <class T>
static AITaskPtr make(auto&&... arguments) {
  return std::make_shared<T>(std::forward<decltype(arguments)>(arguments)...);
}

static AITaskPtr lieInWait() {  // stands still, and attacks enemies that come into line
  return make<AttackNearEnemyTaskStack>(false, make<MoveAtDirectionAITask>(Direction::None));
}
static AITaskPtr wander() {
  auto stack =
      std::make_shared<FullOverlappedTaskStack>([](const eng::Ref<NetworkTank>& tank) -> const eng::PropertyView<int>& {
        return tank->TankMoving().OverlappedCount;
      });
  stack->SetDefaultTask(make<RandomMoveAITask>(2));
  stack->OnOverlapTask = make<RandomSwitchAITask>(Tasks{make<NopeAITask>(), make<TimeoutAITask>(10, lieInWait())});
  return stack;
}
static AITaskPtr travelOrWander(int weightOfTravel) {
  auto travel = std::make_shared<PathFindingAITask>();
  travel->DestroyObstacles = true;
  auto either = std::make_shared<RandomSwitchWithTimeoutAITask>(Tasks{std::move(travel), wander()});
  either->Weights = {weightOfTravel, 1};
  return either;
}
template <class Condition>
static AITaskPtr fireIf() {
  return make<ShotByConditionAITask>(std::make_unique<Condition>());
}

// Inner tasks run while the outer ones have nothing to do.
AITaskPtr Default() {
  auto peaceful = make<TakeNearBonusAITask>(make<AntiBulletAITask>(travelOrWander(3)));
  auto fight = make<DodgeTaskStack>(make<AttackNearEnemyTaskStack>(
      true, make<CompositeAITask>(Tasks{std::move(peaceful), fireIf<HasBulletTargetOnForwardTankPredicate>()})));
  auto revenge = std::make_shared<HitTriggerTaskStack>();
  revenge->SetDefaultTask(std::move(fight));
  auto duty = std::make_shared<FlagDutyTaskStack>(std::move(revenge));
  duty->CarryTask = make<CompositeAITask>(Tasks{travelOrWander(20), fireIf<HasEnemyAtForwardTankPredicate>()});
  duty->HoldTask = make<DodgeTaskStack>(lieInWait());
  return make<RepeatAITask>(
      make<CompositeAITask>(Tasks{std::move(duty), make<JumpUseBonusAITask>(), make<AirStrikeUseBonusAITask>()}));
}
}  // namespace Quarnel::GameServer::TankAIPresets
