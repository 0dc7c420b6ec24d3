// Tasks that pull the trigger.
#pragma once
#include <memory>
#include "Engine/Tasks/Task.h"
#include "GameServer.Ai.Core/AITask.h"
#include "GameServer/Ai/TankPredicates.h"

namespace Quarnel::GameServer {
// Fires until that many bullets have left the gun. One task is good for one time.
class TakeShotAITask final : public AITask {
 public:
  explicit TakeShotAITask(int count) : Count(count) {}
  int Count;
  bool IsCompleted() const override { return _actualShots >= Count || !_loop.running(); }

 protected:
  void OnStart() override;
  void OnStop() override;

 private:
  eng::Task<> DoAsync();
  int _actualShots = 0;
  eng::Subscriptions _onStop;
  eng::Latest _loop;
};

// Fires whenever the gun is ready and the condition holds. Complete as soon as it does not.
class ShotByConditionAITask final : public AITask {
 public:
  explicit ShotByConditionAITask(std::unique_ptr<const ITankPredicate> condition) : Condition(std::move(condition)) {}
  std::unique_ptr<const ITankPredicate> Condition;  // none: always, and never complete
  bool UnCompletable = false;
  bool IsCompleted() const override;

 protected:
  void OnStart() override {}
  void OnStop() override {}
  void OnUpdate() override;
};
}  // namespace Quarnel::GameServer
