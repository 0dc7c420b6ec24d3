// Tasks that are complete after a time, in seconds of the game.
#pragma once
#include "GameServer.Ai.Core/AITask.h"

namespace Quarnel::GameServer {
// Complete when its child is, and at the latest when the time is over. Then the child runs on until this is stopped.
class TimeoutAITask final : public AITask {
 public:
  explicit TimeoutAITask(double timeoutSeconds = 0, AITaskPtr task = {})
      : TimeoutSeconds(timeoutSeconds), DefaultTask(std::move(task)) {}
  double TimeoutSeconds;
  AITaskPtr DefaultTask;
  void RestartTimer();  // the child starts anew as well
  bool IsCompleted() const override;
  const AITask* Child() const override { return DefaultTask.get(); }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  double _completeAt = 0;
};

class RandomTimeSleepAITask final : public AITask {
 public:
  RandomTimeSleepAITask(float minTime, float maxTime) : MinTime(minTime), MaxTime(maxTime) {}
  float MinTime, MaxTime;
  bool IsCompleted() const override { return _completeAtTime <= Now(); }  // also when it does not run

 protected:
  void OnStart() override;
  void OnStop() override { _completeAtTime = 0; }

 private:
  double _completeAtTime = 0;
};
}  // namespace Quarnel::GameServer
