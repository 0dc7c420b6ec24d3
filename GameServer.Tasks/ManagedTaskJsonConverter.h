// Tasks as JSON:
//
//   [{"name": "shields", "trigger_name": "periodic", "trigger_args": {"initial_delay": 30, "fixed_rate": 20},
//     "action_name": "spawn_bonus", "action_args": {"type": "shield"}}]
//
// All members may be missing, but arguments come behind the name that they belong to. What is wrong in one task is
// reported and costs only the trigger or action in which it stands.
#pragma once
#include <functional>
#include <typeinfo>
#include <vector>
#include "Engine/Data/Json.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
class ManagedTaskJsonConverter;

// How the arguments of a trigger or action stand in JSON. Whoever registers a T specializes this:
//   static T read(JsonView arguments, const ManagedTaskJsonConverter&);
//   static JsonObject write(const T& value, const ManagedTaskJsonConverter&);
template <class T>
struct TaskArguments;

class ManagedTaskJsonConverter {
 public:
  ManagedTaskJsonConverter();

  // A later registration of the same name or type goes before an earlier one.
  template <class T>
  void RegisterTrigger(std::string name) {
    _triggers.push_back(kindOf<ITaskTrigger, T>(std::move(name)));
  }
  template <class T>
  void RegisterAction(std::string name) {
    _actions.push_back(kindOf<ITaskAction, T>(std::move(name)));
  }

  std::optional<ManagedTask> ReadJson(eng::JsonView json) const;  // none for what is no object
  std::vector<ManagedTask> ReadTasks(eng::JsonView list) const;   // leaves out what is no object
  eng::JsonValue WriteJson(const ManagedTask& task) const;
  eng::JsonValue WriteTasks(const std::vector<ManagedTask>& tasks) const;

  std::function<void(const std::string& error)> exceptionHandler;  // writes to the log, unless it is replaced

 private:
  template <class Base>
  struct Kind {
    std::string name;
    const std::type_info* type;
    std::shared_ptr<const Base> (*read)(eng::JsonView, const ManagedTaskJsonConverter&);
    eng::JsonObject (*write)(const Base&, const ManagedTaskJsonConverter&);
    std::shared_ptr<const Base> withoutArguments;  // none when it needs some
  };
  template <class Base, class T>
  static Kind<Base> kindOf(std::string name) {
    Kind<Base> kind{.name = std::move(name),
                    .type = &typeid(T),
                    .read = [](eng::JsonView json, const ManagedTaskJsonConverter& c) -> std::shared_ptr<const Base> {
                      return std::make_shared<const T>(TaskArguments<T>::read(json, c));
                    },
                    .write =
                        [](const Base& value, const ManagedTaskJsonConverter& c) {
                          return TaskArguments<T>::write(static_cast<const T&>(value), c);
                        },
                    .withoutArguments = {}};
    if constexpr (std::is_default_constructible_v<T>)
      kind.withoutArguments = std::make_shared<const T>();
    return kind;
  }
  template <class Base>
  struct Reading;
  template <class Base>
  void write(eng::JsonObject& members, const std::vector<Kind<Base>>& kinds, const Base* value, const char* nameMember,
             const char* argsMember) const;
  std::vector<Kind<ITaskTrigger>> _triggers;
  std::vector<Kind<ITaskAction>> _actions;
};
}  // namespace Quarnel::GameServer
