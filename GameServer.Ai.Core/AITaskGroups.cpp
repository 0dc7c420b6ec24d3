/*
 * Passes start, update and stop on to children that run side by side, in turn or repeatedly. The
 * sequence and the repeater stop a completed child before going on; the composite leaves it
 * active.
 */
#include "GameServer.Ai.Core/AITaskGroups.h"
#include <algorithm>

namespace Quarnel::GameServer {
bool CompositeAITask::IsCompleted() const {
  const auto isCompleted = [](const AITaskPtr& task) { return task->IsCompleted(); };
  // With no tasks, All is complete at once and Any never is.
  return Op == ConditionOp::All ? std::ranges::all_of(Tasks, isCompleted) : std::ranges::any_of(Tasks, isCompleted);
}
void CompositeAITask::OnStart() {
  for (const AITaskPtr& task : Tasks)
    StartChild(*task);
}
void CompositeAITask::OnStop() {
  for (const AITaskPtr& task : Tasks)
    task->Stop();
}
void CompositeAITask::OnUpdate() {
  for (const AITaskPtr& task : Tasks)
    if (!task->IsCompleted())
      task->Update();
}

void SequenceAITask::OnStart() {
  _index = -1;
  Advance();
}
void SequenceAITask::OnStop() {
  if (_index >= 0 && !IsCompleted())
    Tasks[static_cast<std::size_t>(std::exchange(_index, -1))]->Stop();
}
// Starts the next task when the one that runs is complete, and passes over those that are complete at once.
void SequenceAITask::Advance() {
  // Three tasks that complete at once take the index from -1 to 3 in one call. A child may stop
  // this sequence, so activity is tested each round.
  while (IsActive() && !Tasks.empty() && !IsCompleted()) {
    if (_index >= 0) {
      AITask& task = *Tasks[static_cast<std::size_t>(_index)];
      if (!task.IsCompleted())
        return task.Update();
      task.Stop();
    }
    if (++_index < std::ssize(Tasks))
      StartChild(*Tasks[static_cast<std::size_t>(_index)]);
  }
}

void RepeatAITask::OnStart() {
  if (Task)
    StartChild(*Task);
}
void RepeatAITask::OnStop() {
  if (Task)
    Task->Stop();
}
void RepeatAITask::OnUpdate() {
  if (!Task)
    return;
  if (!Task->IsCompleted())
    return Task->Update();
  // Start ignores an active task, so Stop must come first.
  Task->Stop();
  StartChild(*Task);
}
}  // namespace Quarnel::GameServer
