/*
 * Cancels planned callbacks and tells when a group of them is done.
 */
#include "GameServer.Tasks/TaskFuture.h"
#include <algorithm>

namespace Quarnel::GameServer {
void ScheduledTask::Cancel() {
  // A task that is already done doesn't become cancelled.
  if (!_isDone)
    _isDone = _isCancelled = true;
}
bool ScheduledTaskComposite::IsDone() const {
  // True for an empty list.
  return std::ranges::all_of(_tasks, [](auto& task) { return task->IsDone(); });
}
void ScheduledTaskComposite::Cancel() {
  _isCancelled = true;
  for (auto& task : _tasks)
    task->Cancel();
}
}  // namespace Quarnel::GameServer
