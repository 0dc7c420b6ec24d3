/*
 * Carries out actions: the composite picks the handler by the action's type and returns null when
 * none is registered, while the two handlers finish their work before they return an already
 * completed future.
 */
#include "GameServer.Tasks/ActionHandlers.h"

namespace Quarnel::GameServer {
std::shared_ptr<ITaskFuture> TaskActionCompositeHandler::Execute(const ITaskAction& action) {
  const auto handler = _handlers.find(typeid(action));
  return handler == _handlers.end() ? nullptr : handler->second(action);
}
std::shared_ptr<ITaskFuture> SpawnBonusHandler::Execute(const SpawnBonusAction& action) {
  // With neither kind set nothing is spawned, yet the future is still done.
  if (action.ActivationType)
    _room.SpawnBonusByActivationType(*action.ActivationType);
  else if (action.Type)
    _room.SpawnBonusByType(*action.Type);
  return CompletedTaskFuture::Completed();
}
std::shared_ptr<ITaskFuture> RegisterTasksHandler::Execute(const RegisterTasksAction& action) {
  for (const ManagedTask& task : action.Tasks)
    _taskManager.AddTask(task);
  return CompletedTaskFuture::Completed();
}
}  // namespace Quarnel::GameServer
