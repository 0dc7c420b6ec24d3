#include "GameServer.Tasks/ManagedTaskJsonConverter.h"
#include <algorithm>
#include <ranges>
#include "Engine/Base/Log.h"
#include "Engine/Base/TypeName.h"

namespace Quarnel::GameServer {
using eng::JsonObject, eng::JsonValue, eng::JsonView;

namespace {
constexpr const char *TaskName = "name", *TriggerName = "trigger_name", *TriggerArgs = "trigger_args",
                     *ActionName = "action_name", *ActionArgs = "action_args";
}

ManagedTaskJsonConverter::ManagedTaskJsonConverter()
    : exceptionHandler([](const std::string& error) { eng::logError("{}", error); }) {}

// The trigger or the action of a task that is being read.
template <class Base>
struct ManagedTaskJsonConverter::Reading {
  const ManagedTaskJsonConverter& converter;
  const std::vector<Kind<Base>>& kinds;
  std::optional<std::string> name;
  std::shared_ptr<const Base> value;

  const Kind<Base>* kind() const {
    for (const Kind<Base>& kind : kinds | std::views::reverse)
      if (kind.name == name)
        return &kind;
    return nullptr;
  }
  void readArguments(JsonView arguments) {
    const Kind<Base>* known = kind();
    if (!known)
      return converter.exceptionHandler("Undefined type name=" + name.value_or(""));
    if (arguments.value().isNull())
      return;
    try {
      value = known->read(arguments, converter);
    } catch (const std::exception& error) {
      converter.exceptionHandler(error.what());
    }
  }
  std::shared_ptr<const Base> finish() const {
    const Kind<Base>* known = value ? nullptr : kind();
    if (known && !known->withoutArguments)
      converter.exceptionHandler("Not found default constructor for type " + eng::typeName(*known->type));
    return known ? known->withoutArguments : value;
  }
};

std::optional<ManagedTask> ManagedTaskJsonConverter::ReadJson(JsonView json) const {
  if (!json.value().is<JsonObject>())
    return {};
  Reading<ITaskTrigger> trigger{*this, _triggers, {}, {}};
  Reading<ITaskAction> action{*this, _actions, {}, {}};
  std::optional<std::string> name;
  const auto readName = [this](JsonView from, std::optional<std::string>& into) {
    if (const auto* text = from.value().getIf<std::string>())
      into = *text;
    else if (!from.value().isNull())
      exceptionHandler(std::string("A name in a task is ") + from.value().kind());
  };
  for (const auto& [member, value] : json.members())
    if (member == TaskName)
      readName(value, name);
    else if (member == TriggerName)
      readName(value, trigger.name);
    else if (member == ActionName)
      readName(value, action.name);
    else if (member == TriggerArgs)
      trigger.readArguments(value);
    else if (member == ActionArgs)
      action.readArguments(value);
  ManagedTask task{trigger.finish(), action.finish()};
  task.Name = std::move(name);
  return task;
}
std::vector<ManagedTask> ManagedTaskJsonConverter::ReadTasks(JsonView list) const {
  std::vector<ManagedTask> tasks;
  for (JsonView item : list.items())
    if (auto task = ReadJson(item))
      tasks.push_back(std::move(*task));
  return tasks;
}

template <class Base>
void ManagedTaskJsonConverter::write(JsonObject& members, const std::vector<Kind<Base>>& kinds, const Base* value,
                                     const char* nameMember, const char* argsMember) const {
  if (!value)
    return;
  const std::type_info& type = typeid(*value);
  for (const Kind<Base>& kind : kinds | std::views::reverse)
    if (*kind.type == type) {
      members.push_back({nameMember, kind.name});
      members.push_back({argsMember, kind.write(*value, *this)});
      return;
    }
  const std::string name = eng::typeName(type);  // of a kind that nobody has registered: for people who read it
  members.push_back({nameMember, name.substr(name.rfind(':') + 1)});
  members.push_back({argsMember, JsonObject()});
}
JsonValue ManagedTaskJsonConverter::WriteJson(const ManagedTask& task) const {
  JsonObject members;
  if (task.Name && !task.Name->empty())
    members.push_back({TaskName, *task.Name});
  write(members, _triggers, task.Trigger.get(), TriggerName, TriggerArgs);
  write(members, _actions, task.Action.get(), ActionName, ActionArgs);
  return members;
}
JsonValue ManagedTaskJsonConverter::WriteTasks(const std::vector<ManagedTask>& tasks) const {
  eng::JsonArray list;
  for (const ManagedTask& task : tasks)
    list.push_back(WriteJson(task));
  return list;
}
}  // namespace Quarnel::GameServer
