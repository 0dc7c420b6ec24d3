// The tasks that every room gets, in front of its own.
#pragma once
#include <vector>
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
class DefaultRoomTasks {
 public:
  explicit DefaultRoomTasks(std::string defaultJson) : _defaultJson(std::move(defaultJson)) {}
  const std::vector<ManagedTask>& GetDefaultTasks();  // read once; none when the text is broken, which is logged

 private:
  std::vector<ManagedTask> ReadDefaultTasks() const;
  const std::string _defaultJson;
  std::optional<std::vector<ManagedTask>> _defaultTasks;
};
}  // namespace Quarnel::GameServer
