// The tasks of one room. A task that is broken, or whose action fails, costs nobody else anything but a line in the
// log.
#pragma once
#include <map>
#include "GameServer.Tasks/ManagedTask.h"
#include "GameServer.Tasks/TaskFuture.h"

namespace Quarnel::GameServer {
template <class Trigger>
class ITriggerHandler {
 public:
  virtual ~ITriggerHandler() = default;
  // Calls `action` whenever the trigger fires. None: it never will.
  virtual std::shared_ptr<IScheduledTask> Schedule(const Trigger& trigger, std::function<void()> action) = 0;
};
template <class Action>
class ITaskActionHandler {
 public:
  virtual ~ITaskActionHandler() = default;
  virtual std::shared_ptr<ITaskFuture> Execute(const Action& action) = 0;  // none: nobody knows how
};

class TaskManager {
 public:
  TaskManager(std::shared_ptr<ITriggerHandler<ITaskTrigger>> triggers,
              std::shared_ptr<ITaskActionHandler<ITaskAction>> actions)
      : _taskTriggerHandler(std::move(triggers)), _taskActionHandler(std::move(actions)) {}
  TaskManager(const TaskManager&) = delete;

  // Gives the task's id, by which the others know it. They do nothing for an id that is not there.
  int AddTask(ManagedTask task);
  void StartTask(int taskId);  // plans its trigger, unless that is planned already
  void StopTask(int taskId);   // also what its actions have set going; it may start again
  void RemoveTask(int taskId);
  std::shared_ptr<ITaskFuture> ExecuteTask(int taskId);  // does its action now; none when that can't be done
  void StopAllTasks();

 private:
  struct TaskInstance {
    const ManagedTask Task;
    std::shared_ptr<IScheduledTask> ScheduledTrigger;
    std::vector<std::shared_ptr<ITaskFuture>> Futures;  // of actions that were not done at once
  };
  std::shared_ptr<TaskInstance> find(int taskId) const;
  static void StopTask(TaskInstance& instance);
  std::shared_ptr<ITriggerHandler<ITaskTrigger>> _taskTriggerHandler;
  std::shared_ptr<ITaskActionHandler<ITaskAction>> _taskActionHandler;
  std::map<int, std::shared_ptr<TaskInstance>> _tasks;
  int _taskIdGen = 0;
};
}  // namespace Quarnel::GameServer
