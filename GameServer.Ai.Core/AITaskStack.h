// The task on top runs. When it is complete it goes, and the one below starts anew. A top that was stopped from outside
// and is not complete keeps the stack waiting.
#pragma once
#include "GameServer.Ai.Core/AITask.h"

namespace Quarnel::GameServer {
class AITaskStack : public AITask {
 public:
  std::vector<AITaskPtr> DefaultTasks;  // laid on the stack whenever it starts, the last one on top
  void SetDefaultTask(AITaskPtr task) { DefaultTasks = {std::move(task)}; }

  // Stops what runs. A task that lies on the stack already moves to the top.
  void PushActiveTask(AITaskPtr task);
  AITaskPtr ActiveTask() const { return _tasks.empty() ? nullptr : _tasks.back(); }  // the top
  bool IsCompleted() const override { return _tasks.empty(); }
  const AITask* Child() const override { return ActiveTask().get(); }

 protected:
  void RemoveTask(AITaskPtr task);  // as if it were complete, wherever it lies
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  void append(AITaskPtr task);
  void startTop();
  std::vector<AITaskPtr> _tasks;  // may change in every call of a task
};
}  // namespace Quarnel::GameServer
