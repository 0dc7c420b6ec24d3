#include "GameServer.Tasks/TaskManager.h"
#include "Engine/Base/Log.h"

namespace Quarnel::GameServer {
std::shared_ptr<TaskManager::TaskInstance> TaskManager::find(int taskId) const {
  const auto it = _tasks.find(taskId);
  return it == _tasks.end() ? nullptr : it->second;
}
int TaskManager::AddTask(ManagedTask task) {
  const int id = _taskIdGen++;
  const bool starts = task.Enabled;
  _tasks.emplace(id, std::make_shared<TaskInstance>(std::move(task)));
  if (starts)
    StartTask(id);
  return id;
}
void TaskManager::StartTask(int taskId) {
  const auto instance = find(taskId);
  if (!instance || !instance->Task.Trigger || (instance->ScheduledTrigger && !instance->ScheduledTrigger->IsDone()))
    return;
  instance->ScheduledTrigger =
      _taskTriggerHandler->Schedule(*instance->Task.Trigger, [this, taskId] { ExecuteTask(taskId); });
}
void TaskManager::StopTask(int taskId) {
  if (const auto instance = find(taskId))
    StopTask(*instance);
}
void TaskManager::StopTask(TaskInstance& instance) {
  if (const auto trigger = std::exchange(instance.ScheduledTrigger, {}))
    trigger->Cancel();
  for (auto& future : std::exchange(instance.Futures, {}))
    future->Cancel();
}
void TaskManager::RemoveTask(int taskId) {
  if (const auto removed = _tasks.extract(taskId))
    StopTask(*removed.mapped());
}
void TaskManager::StopAllTasks() {
  for (auto& [id, instance] : std::map(_tasks))
    StopTask(*instance);
}
std::shared_ptr<ITaskFuture> TaskManager::ExecuteTask(int taskId) {
  const auto instance = find(taskId);
  if (!instance)
    return {};
  const std::string name = instance->Task.Name.value_or("without a name");
  std::shared_ptr<ITaskFuture> future;
  try {
    if (instance->Task.Action)
      future = _taskActionHandler->Execute(*instance->Task.Action);
    if (!future)
      eng::logWarning("The room's task {} ({}) has no action that can be done", taskId, name);
  } catch (...) {
    eng::logError("The room's task {} ({}) failed: {}", taskId, name, eng::textOf(std::current_exception()));
  }
  if (future && !future->IsDone())
    instance->Futures.push_back(future);
  return future;
}
}  // namespace Quarnel::GameServer
