// What a room does by itself during a match: when the trigger fires, the action happens.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace Quarnel::GameServer {
struct ITaskTrigger {
  virtual ~ITaskTrigger() = default;
};
struct ITaskAction {
  virtual ~ITaskAction() = default;
};

struct ManagedTask {
  ManagedTask() = default;
  ManagedTask(std::shared_ptr<const ITaskTrigger> trigger, std::shared_ptr<const ITaskAction> action)
      : Trigger(std::move(trigger)), Action(std::move(action)) {}

  std::optional<std::string> Name;  // in a room's list a later task replaces an earlier one of the same name
  std::shared_ptr<const ITaskTrigger> Trigger;  // none: it never starts by itself
  std::shared_ptr<const ITaskAction> Action;
  bool Enabled = true;  // starts when it is added
};
}  // namespace Quarnel::GameServer
