// Tasks made of others: side by side, one after the other, again and again.
#pragma once
#include "GameServer.Ai.Core/AITask.h"

namespace Quarnel::GameServer {
class CompositeAITask final : public AITask {
 public:
  enum class ConditionOp { Any, All };
  explicit CompositeAITask(std::vector<AITaskPtr> tasks = {}) : Tasks(std::move(tasks)) {}
  std::vector<AITaskPtr> Tasks;
  ConditionOp Op = ConditionOp::All;  // which of them must be complete
  bool IsCompleted() const override;
  const AITask* Child() const override { return Tasks.empty() ? nullptr : Tasks[0].get(); }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;  // of those that are not complete
};

class SequenceAITask final : public AITask {
 public:
  explicit SequenceAITask(std::vector<AITaskPtr> tasks = {}) : Tasks(std::move(tasks)) {}
  std::vector<AITaskPtr> Tasks;  // one at least: an empty sequence never completes
  bool IsCompleted() const override { return _index == std::ssize(Tasks); }
  const AITask* Child() const override {
    return _index < 0 || IsCompleted() ? nullptr : Tasks[static_cast<std::size_t>(_index)].get();
  }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override { Advance(); }

 private:
  void Advance();
  std::ptrdiff_t _index = -1;
};

class RepeatAITask final : public AITask {
 public:
  explicit RepeatAITask(AITaskPtr task = {}) : Task(std::move(task)) {}
  AITaskPtr Task;
  bool IsCompleted() const override { return !Task; }
  const AITask* Child() const override { return Task.get(); }

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;
};
}  // namespace Quarnel::GameServer
