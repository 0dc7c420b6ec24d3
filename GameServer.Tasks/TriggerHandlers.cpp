#include "GameServer.Tasks/TriggerHandlers.h"
#include <algorithm>
#include <limits>
#include "Engine/Base/Context.h"

namespace Quarnel::GameServer {
namespace {
constexpr int kLatest = std::numeric_limits<int>::max();  // a second that no match reaches

int randomSecond(float min, float max) {
  const double second = eng::Context::current().random.between(min, max);
  return second >= 0 ? static_cast<int>(std::min<double>(second, kLatest)) : 0;  // what has passed is due at once
}

class Periodic final : public IScheduledTask, public std::enable_shared_from_this<Periodic> {
 public:
  Periodic(std::shared_ptr<TimeScheduleManager> schedule, int fixedRate, std::function<void()> action)
      : _timeScheduleManager(std::move(schedule)), _fixedRate(std::max(fixedRate, 1)), _action(std::move(action)) {}

  void Schedule(int delay) {
    const auto time = std::clamp<std::int64_t>(std::int64_t(_timeScheduleManager->Time()) + delay, 0, kLatest);
    _scheduled = _timeScheduleManager->Schedule(static_cast<int>(time), [weak = weak_from_this()] {
      if (const auto self = weak.lock())
        self->ExecuteAndSchedule();
    });
  }
  bool IsDone() const override { return _isCancelled; }
  bool IsCancelled() const override { return _isCancelled; }
  void Cancel() override {
    _isCancelled = true;
    _scheduled->Cancel();
  }

 private:
  void ExecuteAndSchedule() {
    _action();
    if (!_isCancelled)
      Schedule(_fixedRate);
  }
  const std::shared_ptr<TimeScheduleManager> _timeScheduleManager;
  const int _fixedRate;
  const std::function<void()> _action;
  std::shared_ptr<IScheduledTask> _scheduled;  // the next run
  bool _isCancelled = false;
};
}  // namespace

std::shared_ptr<IScheduledTask> TriggerHandlerComposite::Schedule(const ITaskTrigger& trigger,
                                                                  std::function<void()> action) {
  const auto handler = _handlers.find(typeid(trigger));
  return handler == _handlers.end() ? nullptr : handler->second(trigger, std::move(action));
}

std::shared_ptr<IScheduledTask> TaskTriggerAtTimeHandler::Schedule(const TaskTriggerAtTime& trigger,
                                                                   std::function<void()> action) {
  return _timeScheduleManager->Schedule(trigger.Time, std::move(action));
}
std::shared_ptr<IScheduledTask> TaskTriggerTimeRangeHandler::Schedule(const TaskTriggerTimeRange& trigger,
                                                                      std::function<void()> action) {
  return _timeScheduleManager->Schedule(randomSecond(trigger.Min, trigger.Max), std::move(action));
}
std::shared_ptr<IScheduledTask> TaskTriggerTimeRangesHandler::Schedule(const TaskTriggerTimeRanges& trigger,
                                                                       std::function<void()> action) {
  std::vector<std::shared_ptr<IScheduledTask>> tasks;
  for (const TimeRange& range : trigger.Ranges)
    tasks.push_back(_timeScheduleManager->Schedule(randomSecond(range.Min, range.Max), action));
  return std::make_shared<ScheduledTaskComposite>(std::move(tasks));
}
std::shared_ptr<IScheduledTask> TaskTriggerPeriodicHandler::Schedule(const TaskTriggerPeriodic& trigger,
                                                                     std::function<void()> action) {
  auto task = std::make_shared<Periodic>(_timeScheduleManager, trigger.FixedRate, std::move(action));
  task->Schedule(trigger.InitialDelay);
  return task;
}

TaskTriggerRoomStartHandler::TaskTriggerRoomStartHandler(bool gameStarted, const eng::Event<bool>& onGameStarted)
    : _started(gameStarted) {
  _subscriptions.on(onGameStarted, [this](bool started) { OnRoomStarted(started); });
}
std::shared_ptr<IScheduledTask> TaskTriggerRoomStartHandler::Schedule(const TaskTriggerRoomStart&,
                                                                      std::function<void()> action) {
  auto task = std::make_shared<ScheduledTask>(std::move(action));
  _started ? CompleteTask(*task) : _tasks.push_back(task);
  return task;
}
void TaskTriggerRoomStartHandler::OnRoomStarted(bool started) {
  if (!started)
    return;
  _started = true;
  for (auto& task : std::exchange(_tasks, {}))
    if (!task->IsDone())
      CompleteTask(*task);
}
void TaskTriggerRoomStartHandler::CompleteTask(ScheduledTask& task) {
  task.Done();
  task.Execute();
}
}  // namespace Quarnel::GameServer
