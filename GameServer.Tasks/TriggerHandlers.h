// How each kind of trigger is planned.
#pragma once
#include <typeindex>
#include "GameServer.Tasks/TaskManager.h"
#include "GameServer.Tasks/TaskTriggers.h"
#include "GameServer.Tasks/TimeScheduleManager.h"

namespace Quarnel::GameServer {
// Finds the handler by the exact type of the trigger.
class TriggerHandlerComposite final : public ITriggerHandler<ITaskTrigger> {
 public:
  template <class T>
  void RegisterHandler(std::shared_ptr<ITriggerHandler<T>> handler) {  // in place of the one before
    _handlers[typeid(T)] = [handler](const ITaskTrigger& trigger, std::function<void()> action) {
      return handler->Schedule(static_cast<const T&>(trigger), std::move(action));
    };
  }
  std::shared_ptr<IScheduledTask> Schedule(const ITaskTrigger& trigger, std::function<void()> action) override;

 private:
  using ScheduleDelegate = std::function<std::shared_ptr<IScheduledTask>(const ITaskTrigger&, std::function<void()>)>;
  std::map<std::type_index, ScheduleDelegate> _handlers;
};

// Those that go by the clock share its schedule.
template <class Trigger>
class TimeTriggerHandler : public ITriggerHandler<Trigger> {
 public:
  explicit TimeTriggerHandler(std::shared_ptr<TimeScheduleManager> schedule)
      : _timeScheduleManager(std::move(schedule)) {}

 protected:
  const std::shared_ptr<TimeScheduleManager> _timeScheduleManager;
};
class TaskTriggerAtTimeHandler final : public TimeTriggerHandler<TaskTriggerAtTime> {
 public:
  using TimeTriggerHandler::TimeTriggerHandler;
  std::shared_ptr<IScheduledTask> Schedule(const TaskTriggerAtTime& trigger, std::function<void()> action) override;
};
class TaskTriggerTimeRangeHandler final : public TimeTriggerHandler<TaskTriggerTimeRange> {
 public:
  using TimeTriggerHandler::TimeTriggerHandler;
  std::shared_ptr<IScheduledTask> Schedule(const TaskTriggerTimeRange& trigger, std::function<void()> action) override;
};
class TaskTriggerTimeRangesHandler final : public TimeTriggerHandler<TaskTriggerTimeRanges> {
 public:
  using TimeTriggerHandler::TimeTriggerHandler;
  std::shared_ptr<IScheduledTask> Schedule(const TaskTriggerTimeRanges& trigger, std::function<void()> action) override;
};
// Each run is counted from the one before, as late as that may have been. It runs for as long as someone holds the
// handle and does not cancel it.
class TaskTriggerPeriodicHandler final : public TimeTriggerHandler<TaskTriggerPeriodic> {
 public:
  using TimeTriggerHandler::TimeTriggerHandler;
  std::shared_ptr<IScheduledTask> Schedule(const TaskTriggerPeriodic& trigger, std::function<void()> action) override;
};

class TaskTriggerRoomStartHandler final : public ITriggerHandler<TaskTriggerRoomStart> {
 public:
  TaskTriggerRoomStartHandler(bool gameStarted, const eng::Event<bool>& onGameStarted);
  std::shared_ptr<IScheduledTask> Schedule(const TaskTriggerRoomStart& trigger, std::function<void()> action) override;

 private:
  void OnRoomStarted(bool started);
  static void CompleteTask(ScheduledTask& task);
  bool _started = false;
  std::vector<std::shared_ptr<ScheduledTask>> _tasks;  // wait for the start
  eng::Subscriptions _subscriptions;
};
}  // namespace Quarnel::GameServer
