// A room's task manager, with all that its tasks may ask for.
#pragma once
#include "Engine/Reactive/Reactive.h"
#include "GameServer.Tasks/ActionHandlers.h"

namespace Quarnel::GameServer {
struct RoomServices {                               // all of them outlive the task manager
  const eng::PropertyView<int>& GameTimePublisher;  // whole seconds of the match
  bool GameStarted;
  const eng::Event<bool>& onGameStarted;
  IBonusSpawner& BonusManager;
};
std::unique_ptr<TaskManager> SetupRoomTaskManager(const RoomServices& room);

// Of tasks with one name only the last is added, in the place of the first. Those without a name come before all
// others.
void AddTasks(TaskManager& taskManager, const std::vector<ManagedTask>& tasks);
}  // namespace Quarnel::GameServer
