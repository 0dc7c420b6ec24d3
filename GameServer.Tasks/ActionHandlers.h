// How each kind of action is done.
#pragma once
#include <typeindex>
#include "GameServer.Tasks/TaskActions.h"
#include "GameServer.Tasks/TaskManager.h"

namespace Quarnel::GameServer {
// Finds the handler by the exact type of the action.
class TaskActionCompositeHandler final : public ITaskActionHandler<ITaskAction> {
 public:
  template <class T>
  void RegisterHandler(std::shared_ptr<ITaskActionHandler<T>> handler) {  // in place of the one before
    _handlers[typeid(T)] = [handler](const ITaskAction& action) {
      return handler->Execute(static_cast<const T&>(action));
    };
  }
  std::shared_ptr<ITaskFuture> Execute(const ITaskAction& action) override;

 private:
  using TaskFutureDelegate = std::function<std::shared_ptr<ITaskFuture>(const ITaskAction&)>;
  std::map<std::type_index, TaskFutureDelegate> _handlers;
};

// What puts a random bonus of a kind onto the room's map, or nothing when the room has none of that kind.
class IBonusSpawner {
 public:
  virtual void SpawnBonusByActivationType(BonusActivationType type) = 0;
  virtual void SpawnBonusByType(MapBonusType type) = 0;

 protected:
  ~IBonusSpawner() = default;
};

class SpawnBonusHandler final : public ITaskActionHandler<SpawnBonusAction> {
 public:
  explicit SpawnBonusHandler(IBonusSpawner& room) : _room(room) {}
  std::shared_ptr<ITaskFuture> Execute(const SpawnBonusAction& action) override;

 private:
  IBonusSpawner& _room;
};
class RegisterTasksHandler final : public ITaskActionHandler<RegisterTasksAction> {
 public:
  explicit RegisterTasksHandler(TaskManager& taskManager) : _taskManager(taskManager) {}
  std::shared_ptr<ITaskFuture> Execute(const RegisterTasksAction& action) override;

 private:
  TaskManager& _taskManager;
};
}  // namespace Quarnel::GameServer
