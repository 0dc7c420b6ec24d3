#include "GameServer/Ai/TankAIPresets.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer.Ai.Core/AITaskSwitches.h"
#include "GameServer.Ai.Core/AITaskTimers.h"
#include "GameServer.Ai.Core/FullOverlappedTaskStack.h"
#include "GameServer/Ai/AntiBulletAITask.h"
#include "GameServer/Ai/AttackNearEnemyTaskStack.h"
#include "GameServer/Ai/DodgeTaskStack.h"
#include "GameServer/Ai/DrivingTasks.h"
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

static AITaskPtr ambush() {  // stands still under cover, and attacks who comes into line
  return make<TimeoutAITask>(10, make<AttackNearEnemyTaskStack>(false, make<MoveAtDirectionAITask>(Direction::None)));
}
static AITaskPtr wander() {
  auto stack =
      std::make_shared<FullOverlappedTaskStack>([](const eng::Ref<NetworkTank>& tank) -> const eng::PropertyView<int>& {
        return tank->TankMoving().OverlappedCount;
      });
  stack->SetDefaultTask(make<RandomMoveAITask>(2));
  stack->OnOverlapTask = make<RandomSwitchAITask>(Tasks{make<NopeAITask>(), ambush()});
  return stack;
}
static AITaskPtr travelOrWander() {
  auto travel = std::make_shared<PathFindingAITask>();
  travel->DestroyObstacles = true;
  auto either = std::make_shared<RandomSwitchWithTimeoutAITask>(Tasks{std::move(travel), wander()});
  either->Weights = {3, 1};
  return either;
}

// Inner tasks run while the outer ones have nothing to do.
AITaskPtr Default() {
  auto peaceful = make<TakeNearBonusAITask>(make<AntiBulletAITask>(travelOrWander()));
  auto fire = make<ShotByConditionAITask>(std::make_unique<HasBulletTargetOnForwardTankPredicate>());
  auto fight = make<DodgeTaskStack>(
      make<AttackNearEnemyTaskStack>(true, make<CompositeAITask>(Tasks{std::move(peaceful), std::move(fire)})));
  auto revenge = std::make_shared<HitTriggerTaskStack>();
  revenge->SetDefaultTask(std::move(fight));
  return make<RepeatAITask>(
      make<CompositeAITask>(Tasks{std::move(revenge), make<JumpUseBonusAITask>(), make<AirStrikeUseBonusAITask>()}));
}
}  // namespace Quarnel::GameServer::TankAIPresets
