/*
 * Builds a room's task manager with a handler for each kind of trigger and action, and adds lists
 * of tasks to it after sorting out repeated names.
 */
#include "GameServer.Tasks/RoomTasks.h"
#include <algorithm>
#include "GameServer.Tasks/TriggerHandlers.h"

namespace Quarnel::GameServer {
std::unique_ptr<TaskManager> SetupRoomTaskManager(const RoomServices& room) {
  const auto triggers = std::make_shared<TriggerHandlerComposite>();
  const auto actions = std::make_shared<TaskActionCompositeHandler>();
  // The manager is made before the handlers are registered, because RegisterTasksHandler needs a
  // reference to it. The reference stays good when the unique_ptr is returned, as only the pointer
  // moves.
  auto taskManager = std::make_unique<TaskManager>(triggers, actions);
  actions->RegisterHandler<SpawnBonusAction>(std::make_shared<SpawnBonusHandler>(room.BonusManager));
  actions->RegisterHandler<RegisterTasksAction>(std::make_shared<RegisterTasksHandler>(*taskManager));

  // One schedule serves the four kinds of timed triggers.
  const auto schedule = std::make_shared<TimeScheduleManager>(room.GameTimePublisher);
  triggers->RegisterHandler<TaskTriggerAtTime>(std::make_shared<TaskTriggerAtTimeHandler>(schedule));
  triggers->RegisterHandler<TaskTriggerTimeRange>(std::make_shared<TaskTriggerTimeRangeHandler>(schedule));
  triggers->RegisterHandler<TaskTriggerTimeRanges>(std::make_shared<TaskTriggerTimeRangesHandler>(schedule));
  triggers->RegisterHandler<TaskTriggerPeriodic>(std::make_shared<TaskTriggerPeriodicHandler>(schedule));
  triggers->RegisterHandler<TaskTriggerRoomStart>(
      std::make_shared<TaskTriggerRoomStartHandler>(room.GameStarted, room.onGameStarted));
  return taskManager;
}

void AddTasks(TaskManager& taskManager, const std::vector<ManagedTask>& tasks) {
  std::vector<ManagedTask> named;
  for (const ManagedTask& task : tasks) {
    if (!task.Name) {
      taskManager.AddTask(task);
      continue;
    }
    // Overwriting in place keeps the position of the first: a list of a, b and a newer a adds the
    // newer a, then b.
    const auto same = std::ranges::find(named, task.Name, &ManagedTask::Name);
    same == named.end() ? named.push_back(task) : void(*same = task);
  }
  for (ManagedTask& task : named)
    taskManager.AddTask(std::move(task));
}
}  // namespace Quarnel::GameServer
