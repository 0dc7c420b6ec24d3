// What a room's task does.
#pragma once
#include <vector>
#include "GameServer.Records/MatchEnums.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
struct SpawnBonusAction : ITaskAction {  // of a random kind among those asked for
  SpawnBonusAction() = default;
  explicit SpawnBonusAction(MapBonusType type) : Type(type) {}
  explicit SpawnBonusAction(BonusActivationType type) : ActivationType(type) {}
  std::optional<MapBonusType> Type;
  std::optional<BonusActivationType> ActivationType;  // goes before `Type`
};
struct RegisterTasksAction : ITaskAction {  // adds them to the room's tasks
  explicit RegisterTasksAction(std::vector<ManagedTask> tasks) : Tasks(std::move(tasks)) {}
  const std::vector<ManagedTask> Tasks;
};
}  // namespace Quarnel::GameServer
