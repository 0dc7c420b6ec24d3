// Tasks as JSON:
//
//   [{"name": "shields", "trigger_name": "periodic", "trigger_args": {"initial_delay": 30, "fixed_rate": 20},
//     "action_name": "spawn_bonus", "action_args": {"type": "shield"}}]
//
// All members may be missing, but arguments come behind the name that they belong to. What is wrong in one task is
// reported and costs only the trigger or action in which it stands.
#pragma once
#include <functional>
#include "Engine/Data/Json.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
class ManagedTaskJsonConverter {
 public:
  ManagedTaskJsonConverter();  // errors go to the log, unless `exceptionHandler` is replaced
  std::vector<ManagedTask> ReadTasks(eng::JsonView list) const;  // leaves out what is no object
  eng::JsonValue WriteTasks(const std::vector<ManagedTask>& tasks) const;
  std::function<void(const std::string& error)> exceptionHandler;
};
}  // namespace Quarnel::GameServer
