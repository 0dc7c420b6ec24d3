/*
 * Runs one task drawn by chance: the plain switch keeps its draw until it is stopped, the other
 * draws again once the delay is over or the task no longer runs.
 */
#include "GameServer.Ai.Core/AITaskSwitches.h"
#include "Common/ListExtensions.h"
#include "Common/MathUtils.h"

namespace Quarnel::GameServer {
void RandomSwitchAITask::OnStart() {
  _activeTask = Common::GetRandomElement(Tasks);
  if (_activeTask)
    StartChild(*_activeTask);
}
void RandomSwitchAITask::OnStop() {
  if (_activeTask)
    _activeTask->Stop();
}
void RandomSwitchAITask::OnUpdate() {
  if (_activeTask)
    _activeTask->Update();
}

void RandomSwitchWithTimeoutAITask::OnStart() {
  _weights = Weights;
  // Weights {3} for three tasks become {3, 1, 1}; surplus ones are cut off.
  _weights.resize(Tasks.size(), 1);
  Draw();
}
void RandomSwitchWithTimeoutAITask::OnStop() {
  if (_activeTask)
    _activeTask->Stop();
}
void RandomSwitchWithTimeoutAITask::OnUpdate() {
  if (Now() < _nextSwitchTime && Runs(_activeTask))
    _activeTask->Update();
  else
    Draw();
}
void RandomSwitchWithTimeoutAITask::Draw() {
  _nextSwitchTime = Now() + Delay;
  const int index = Common::MathUtils::GetRandomIndexByWeight(_weights);
  const AITaskPtr drawn = index < 0 ? nullptr : Tasks[static_cast<std::size_t>(index)];
  // A running task drawn again just gets the new deadline; a completed one is stopped below, since
  // Start would ignore it while active.
  if (drawn == _activeTask && Runs(drawn))
    return;
  if (_activeTask)
    _activeTask->Stop();
  _activeTask = drawn;
  if (drawn)
    StartChild(*drawn);
}
bool RandomSwitchWithTimeoutAITask::Runs(const AITaskPtr& task) const {
  return task && task->IsActive() && !task->IsCompleted();
}
}  // namespace Quarnel::GameServer
