#pragma once
#include "GameServer.Ai.Core/AITaskStack.h"
#include "GameServer.Ai.Core/AITaskTimers.h"
#include "GameServer/Ai/DrivingTasks.h"
#include "GameServer/Tanks/Damage.h"

namespace Quarnel::GameServer {
// Hunts whoever hits the tank, until ten seconds after the last hit.
class HitTriggerTaskStack final : public AITaskStack {
 public:
  HitTriggerTaskStack();

 protected:
  void OnStart() override;
  void OnStop() override;

 private:
  void WasHitBy(NetworkTank* attacker);
  const std::shared_ptr<FollowTargetAITask> _followTargetTask = std::make_shared<FollowTargetAITask>();
  std::shared_ptr<TimeoutAITask> _timeoutTask;  // the hunt
  eng::Subscriptions _onStop;
};
}  // namespace Quarnel::GameServer
