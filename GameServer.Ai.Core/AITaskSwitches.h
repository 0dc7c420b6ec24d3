// Tasks that leave it to chance which of several runs.
#pragma once
#include "GameServer.Ai.Core/AITask.h"

namespace Quarnel::GameServer {
class RandomSwitchAITask final : public AITask {  // draws when it starts
 public:
  explicit RandomSwitchAITask(std::vector<AITaskPtr> tasks = {}) : Tasks(std::move(tasks)) {}
  std::vector<AITaskPtr> Tasks;
  bool IsCompleted() const override { return !_activeTask || _activeTask->IsCompleted(); }
  const AITask* Child() const override { return _activeTask.get(); }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  AITaskPtr _activeTask;
};

// Draws again after a while, and when what it has drawn is complete. A task that is drawn while it runs goes on.
class RandomSwitchWithTimeoutAITask final : public AITask {
 public:
  explicit RandomSwitchWithTimeoutAITask(std::vector<AITaskPtr> tasks = {}) : Tasks(std::move(tasks)) {}
  std::vector<AITaskPtr> Tasks;
  double Delay = 10;         // seconds
  std::vector<int> Weights;  // of the tasks, in their order; 1 where there is none, and 0 is never drawn
  bool IsCompleted() const override { return Tasks.empty(); }
  const AITask* Child() const override { return _activeTask.get(); }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  void Draw();
  bool Runs(const AITaskPtr& task) const;
  AITaskPtr _activeTask;
  std::vector<int> _weights;  // one for each task
  double _nextSwitchTime = 0;
};
}  // namespace Quarnel::GameServer
