/*
 * Parses the JSON text of the default tasks on the first request and keeps the list for later
 * ones.
 */
#include "GameServer.Tasks/DefaultRoomTasks.h"
#include "Engine/Base/Log.h"
#include "GameServer.Tasks/ManagedTaskJsonConverter.h"

namespace Quarnel::GameServer {
const std::vector<ManagedTask>& DefaultRoomTasks::GetDefaultTasks() {
  // A failed read stores its empty list too, so broken text is parsed and logged just once.
  if (!_defaultTasks)
    _defaultTasks = ReadDefaultTasks();
  return *_defaultTasks;
}
std::vector<ManagedTask> DefaultRoomTasks::ReadDefaultTasks() const {
  try {
    const auto list = eng::JsonValue::parse(_defaultJson);
    return ManagedTaskJsonConverter().ReadTasks(eng::JsonView(list));
  } catch (const std::exception& error) {
    eng::logError("The default tasks of rooms can't be read: {}", error.what());
    return {};
  }
}
}  // namespace Quarnel::GameServer
