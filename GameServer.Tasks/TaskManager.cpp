/*
 * Runs a room's tasks. AddTask stores a task under a new id and StartTask launches a routine for
 * its trigger, which waits for a second of the match or for the game's start and then calls
 * ExecuteTask. The action may add further tasks in turn. Routines carry the id and not the
 * instance, so each firing looks the task up again.
 */
#include "GameServer.Tasks/TaskManager.h"
#include <algorithm>
#include <limits>
#include "Engine/Base/Log.h"

namespace Quarnel::GameServer {
TaskManager::TaskManager(const RoomServices& room)
    : _bonuses(room.BonusManager), _seconds(room.GameTimePublisher), _gameStarted(room.GameStarted) {
  // The exchange lets _onGameStarted fire once; later events find the flag set.
  _subscriptions.on(room.onGameStarted, [this](bool started) {
    if (started && !std::exchange(_gameStarted, true))
      _onGameStarted();
  });
}

// ---- triggers
static std::int64_t RandomSecond(float min, float max) {      // what has passed is due at once
  constexpr double latest = std::numeric_limits<int>::max();  // a second that no match reaches
  // The clamp also keeps the cast in range: a pick of -3.5 becomes 0, and 12.7 is cut to 12.
  return static_cast<std::int64_t>(std::clamp<double>(eng::Context::current().random.between(min, max), 0, latest));
}
eng::Task<> TaskManager::Run(TaskTriggerAtTime trigger, int taskId) {
  co_await _seconds.Reach(trigger.Time);
  ExecuteTask(taskId);
}
eng::Task<> TaskManager::Run(TaskTriggerTimeRange trigger, int taskId) {
  return Run(TaskTriggerTimeRanges{{{trigger.Min, trigger.Max}}}, taskId);
}
eng::Task<> TaskManager::Run(TaskTriggerTimeRanges trigger, int taskId) {
  std::vector<std::int64_t> seconds;
  for (const TimeRange& range : trigger.Ranges)
    seconds.push_back(RandomSecond(range.Min, range.Max));
  // The loop waits for one second at a time, so picks of 90 and 30 must become 30 and 90 for each
  // to fire at its own second.
  std::ranges::sort(seconds);
  for (const std::int64_t second : seconds) {
    co_await _seconds.Reach(second);
    ExecuteTask(taskId);
  }
}
eng::Task<> TaskManager::Run(TaskTriggerPeriodic trigger, int taskId) {
  // Started at second 10 with a delay of 30 and a rate of 20, it fires at 40, 60 and 80 if the
  // clock counts by one. A rate of 0 would ask for the present second again and again, and
  // GameSeconds::MoveTo would never leave its loop. The 64-bit delay keeps the sum from
  // overflowing.
  for (std::int64_t delay = trigger.InitialDelay;; delay = std::max(trigger.FixedRate, 1)) {
    co_await _seconds.Reach(_seconds.Now() + delay);
    ExecuteTask(taskId);
  }
}
eng::Task<> TaskManager::Run(TaskTriggerRoomStart, int taskId) {
  if (!_gameStarted)
    co_await eng::next(_onGameStarted);
  ExecuteTask(taskId);
}

// ---- actions
void TaskManager::Do(const SpawnBonusAction& action) {
  if (action.ActivationType)
    _bonuses.SpawnBonusByActivationType(*action.ActivationType);
  else if (action.Type)
    _bonuses.SpawnBonusByType(*action.Type);
}
void TaskManager::Do(const RegisterTasksAction& action) {
  for (const ManagedTask& task : action.Tasks)
    AddTask(task);
}

// ---- tasks
std::shared_ptr<TaskManager::Instance> TaskManager::Find(int taskId) const {
  const auto it = _tasks.find(taskId);
  return it == _tasks.end() ? nullptr : it->second;
}
void TaskManager::AddTasks(const std::vector<ManagedTask>& tasks) {
  std::vector<ManagedTask> named;
  for (const ManagedTask& task : tasks) {
    if (!task.Name) {
      AddTask(task);
      continue;
    }
    const auto same = std::ranges::find(named, task.Name, &ManagedTask::Name);
    same == named.end() ? named.push_back(task) : void(*same = task);
  }
  for (ManagedTask& task : named)
    AddTask(std::move(task));
}
int TaskManager::AddTask(ManagedTask task) {
  const int id = _taskIdGen++;
  // Read before the task is moved into the instance.
  const bool starts = task.Enabled;
  _tasks.emplace(id, new Instance{std::move(task), {}});
  if (starts)
    StartTask(id);
  return id;
}
void TaskManager::StartTask(int taskId) {
  const auto instance = Find(taskId);
  // A task whose routine still waits is not started twice; one that has ended can be started
  // again.
  if (!instance || instance->Waiting.running())
    return;
  std::visit(
      [&](const auto& trigger) {
        if constexpr (!std::is_same_v<decltype(trigger), const std::monostate&>)
          instance->Waiting = Run(trigger, taskId);
      },
      instance->Task.Trigger);
}
void TaskManager::StopTask(int taskId) {
  if (const auto instance = Find(taskId))
    instance->Waiting.cancel();
}
void TaskManager::RemoveTask(int taskId) {
  // Taken out of the map first, so ExecuteTask can't find it any more while its routine is
  // cancelled.
  if (const auto removed = _tasks.extract(taskId))
    removed.mapped()->Waiting.cancel();
}
void TaskManager::StopAllTasks() {
  // Goes through a copy, so a change to _tasks during a cancellation can't upset the loop.
  for (auto& [id, instance] : std::map(_tasks))
    instance->Waiting.cancel();
}
bool TaskManager::ExecuteTask(int taskId) {
  // This shared pointer keeps the instance alive if the task is removed while its action runs.
  const auto instance = Find(taskId);
  if (!instance)
    return false;
  const std::string name = instance->Task.Name.value_or("without a name");
  try {
    return std::visit(
        [&](const auto& action) {
          if constexpr (std::is_same_v<decltype(action), const std::monostate&>)
            return eng::logWarning("The room's task {} ({}) has no action", taskId, name), false;
          else
            return Do(action), true;
        },
        instance->Task.Action);
  } catch (...) {
    // The exception ends here, so a periodic task goes on to its next second.
    eng::logError("The room's task {} ({}) failed: {}", taskId, name, eng::textOf(std::current_exception()));
    return false;
  }
}
}  // namespace Quarnel::GameServer
