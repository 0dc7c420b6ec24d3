#include "GameServer/Ai/HitTriggerTaskStack.h"
#include "GameServer.Ai.Core/AITaskGroups.h"
#include "GameServer/Ai/DodgeTaskStack.h"
#include "GameServer/Ai/ShootingTasks.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
static constexpr double kHuntSeconds = 10;

HitTriggerTaskStack::HitTriggerTaskStack() {
  auto followAndShot = std::make_shared<CompositeAITask>(std::vector<AITaskPtr>{
      _followTargetTask, std::make_shared<ShotByConditionAITask>(std::make_unique<HasEnemyAtForwardTankPredicate>())});
  _timeoutTask =
      std::make_shared<TimeoutAITask>(kHuntSeconds, std::make_shared<DodgeTaskStack>(std::move(followAndShot)));
}
void HitTriggerTaskStack::OnStart() {
  AITaskStack::OnStart();
  _onStop.on(tank()->onGameEvent, [this](const GameEvent& event) {
    if (auto* damage = std::get_if<TankDamageEvent>(&event))
      WasHitBy(damage->attacker.get());
    else if (auto* ricochet = std::get_if<RicochetEvent>(&event))
      WasHitBy(ricochet->attacker.get());
  });
}
void HitTriggerTaskStack::OnStop() {
  AITaskStack::OnStop();
  _onStop.clear();
}
void HitTriggerTaskStack::WasHitBy(NetworkTank* attacker) {
  if (!attacker || attacker == tank().get() || IsSameTeam(attacker->TeamId(), tank()->TeamId()))
    return;
  if (!_timeoutTask->IsActive() || _timeoutTask->IsCompleted()) {
    _followTargetTask->Target = attacker;
    PushActiveTask(_timeoutTask);
  } else if (_followTargetTask->Target == attacker) {
    _timeoutTask->RestartTimer();
  }
}
}  // namespace Quarnel::GameServer
