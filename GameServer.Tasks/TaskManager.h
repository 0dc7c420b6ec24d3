// The tasks of one room. One whose action fails costs nobody else anything but a line in the log.
#pragma once
#include "GameServer.Tasks/GameSeconds.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
// Puts a random bonus of a kind onto the room's map, or nothing when the room has none of that kind.
class IBonusSpawner {
 public:
  virtual void SpawnBonusByActivationType(BonusActivationType type) = 0;
  virtual void SpawnBonusByType(MapBonusType type) = 0;

 protected:
  ~IBonusSpawner() = default;
};

struct RoomServices {                               // all of them outlive the task manager
  const eng::PropertyView<int>& GameTimePublisher;  // whole seconds of the match
  bool GameStarted;
  const eng::Event<bool>& onGameStarted;
  IBonusSpawner& BonusManager;
};

class TaskManager {
 public:
  explicit TaskManager(const RoomServices& room);
  TaskManager(const TaskManager&) = delete;

  // Of those with one name only the last is added, in the place of the first. Those without a name come before all
  // others.
  void AddTasks(const std::vector<ManagedTask>& tasks);

  // Gives the task's id, by which the others know it. They do nothing for an id that is not there.
  int AddTask(ManagedTask task);
  void StartTask(int taskId);  // waits for its trigger, unless it does so already
  void StopTask(int taskId);   // it may start again
  void RemoveTask(int taskId);
  bool ExecuteTask(int taskId);  // does its action now; false when that can't be done
  void StopAllTasks();

 private:
  struct Instance {
    const ManagedTask Task;
    eng::Latest Waiting;
  };
  // Each waits for its trigger, and ends with the last time that it fires.
  eng::Task<> Run(TaskTriggerAtTime trigger, int taskId);
  eng::Task<> Run(TaskTriggerTimeRange trigger, int taskId);
  eng::Task<> Run(TaskTriggerTimeRanges trigger, int taskId);
  eng::Task<> Run(TaskTriggerPeriodic trigger, int taskId);
  eng::Task<> Run(TaskTriggerRoomStart trigger, int taskId);
  void Do(const SpawnBonusAction& action);
  void Do(const RegisterTasksAction& action);
  std::shared_ptr<Instance> Find(int taskId) const;

  IBonusSpawner& _bonuses;
  GameSeconds _seconds;
  bool _gameStarted;
  eng::Stream<> _onGameStarted;
  eng::Subscriptions _subscriptions;
  std::map<int, std::shared_ptr<Instance>> _tasks;
  int _taskIdGen = 0;
};
}  // namespace Quarnel::GameServer
