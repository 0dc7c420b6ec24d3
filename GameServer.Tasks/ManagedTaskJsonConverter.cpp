/*
 * Turns a JSON list of tasks into ManagedTask values and back. Each trigger or action type has a
 * Kind with its name in JSON and a walk over its arguments; reading and writing pass their own
 * callback to that walk, so both directions use the same member names. While a task is read, one
 * Reading gathers the trigger and another the action, and finish settles what came without usable
 * arguments. Lists of registered tasks lead back into the converter, so tasks can nest.
 */
#include "GameServer.Tasks/ManagedTaskJsonConverter.h"
#include <algorithm>
#include "Engine/Base/Log.h"
#include "Engine/Base/TypeName.h"
#include "Engine/Data/SnakeCase.h"

namespace Quarnel::GameServer {
using eng::JsonArray, eng::JsonObject, eng::JsonValue, eng::JsonView;
using Converter = ManagedTaskJsonConverter;

namespace {
// ---- one argument: each way to read it has its way to write it
void read(JsonView from, const char* name, int& value, const Converter&) { value = from.get(name, 0); }
void read(JsonView from, const char* name, float& value, const Converter&) { value = from.get(name, 0.0f); }
void write(JsonObject& into, const char* name, auto value, const Converter&)
  requires std::is_arithmetic_v<decltype(value)>
{
  into.push_back({name, value});
}

void read(JsonView from, const char* name, std::vector<TimeRange>& ranges, const Converter&) {
  for (JsonView range : from[name].items())
    ranges.push_back({range.get("min", 0.0f), range.get("max", 0.0f)});
}
void write(JsonObject& into, const char* name, const std::vector<TimeRange>& ranges, const Converter&) {
  JsonArray list;
  for (const TimeRange& range : ranges)
    list.push_back(JsonObject{{"min", range.Min}, {"max", range.Max}});
  into.push_back({name, std::move(list)});
}

// A missing member leaves the list as it was. The nested list goes through the same converter, so
// its errors reach the same exceptionHandler.
void read(JsonView from, const char* name, std::vector<ManagedTask>& tasks, const Converter& converter) {
  if (const auto list = from.find(name))
    tasks = converter.ReadTasks(*list);
}
void write(JsonObject& into, const char* name, const std::vector<ManagedTask>& tasks, const Converter& converter) {
  into.push_back({name, converter.WriteTasks(tasks)});
}

// Enumerations are words: ExtraChance is "extra_chance". Their numbers, from 0, can be read too.
template <class E>
std::vector<std::string> wordsOf() {
  // The position of a word is taken as the number of its enumerator, so the names must stand in
  // the order of the values, from 0 and without gaps.
  std::vector<std::string> words;
  for (const std::string_view name : eng::split(names(E()), ' '))
    words.push_back(eng::snakeCase(name));
  return words;
}
template <class E>
void read(JsonView from, const char* name, std::optional<E>& value, const Converter&) {
  const std::optional<JsonView> found = from.find(name);
  if (!found)
    return;
  const auto words = wordsOf<E>();
  const auto* word = found->value().getIf<std::string>();
  // An unknown word gets the index words.size(), which the check below refuses along with numbers
  // outside the list: of three words, 0 to 2 pass and 3 does not.
  const auto index = word ? std::ranges::find(words, *word) - words.begin() : found->as<int>();
  if (index < 0 || index >= std::ssize(words))
    found->fail("there is no such value");
  value = static_cast<E>(index);
}
template <class E>
void write(JsonObject& into, const char* name, const std::optional<E>& value, const Converter&) {
  if (value)
    into.push_back({name, wordsOf<E>().at(static_cast<std::size_t>(*value))});
}

// ---- the kinds of triggers and actions
template <class T>
struct Kind;
// A type added to TaskTrigger or TaskAction needs a Kind too, since Reading::find and writePart
// use one for every alternative but std::monostate.
template <>
struct Kind<TaskTriggerAtTime> {
  static constexpr const char* name = "at_time";
  static void arguments(auto& trigger, auto each) { each("time", trigger.Time); }
};
template <>
struct Kind<TaskTriggerTimeRange> {
  static constexpr const char* name = "time_range";
  static void arguments(auto& trigger, auto each) { each("min", trigger.Min), each("max", trigger.Max); }
};
template <>
struct Kind<TaskTriggerTimeRanges> {
  static constexpr const char* name = "time_ranges";
  static void arguments(auto& trigger, auto each) { each("ranges", trigger.Ranges); }
};
template <>
struct Kind<TaskTriggerPeriodic> {
  static constexpr const char* name = "periodic";
  static void arguments(auto& trigger, auto each) {
    each("initial_delay", trigger.InitialDelay), each("fixed_rate", trigger.FixedRate);
  }
};
template <>
struct Kind<TaskTriggerRoomStart> {
  static constexpr const char* name = "room_start";
  // Lets finish make the default value when no arguments were taken; the member only has to exist,
  // its value is not looked at.
  static constexpr bool worksWithoutArguments = true;
  static void arguments(auto&, auto) {}
};
template <>
struct Kind<SpawnBonusAction> {
  static constexpr const char* name = "spawn_bonus";
  static constexpr bool worksWithoutArguments = true;
  static void arguments(auto& action, auto each) {
    each("type", action.Type), each("activation_type", action.ActivationType);
  }
};
template <>
struct Kind<RegisterTasksAction> {
  static constexpr const char* name = "register_tasks";
  static void arguments(auto& action, auto each) { each("tasks", action.Tasks); }
};

// The trigger or the action of a task that is being read.
template <class Value>
struct Reading {
  const Converter& converter;
  std::optional<std::string> name = {};
  Value value = {};

  // Calls `found` with a new value of the kind that has this name; false when there is none.
  template <class F, std::size_t I = 1>
  bool find(F found) const {
    // Index 0 is std::monostate, so the search starts at 1 and recurses through the alternatives.
    // An unset name equals none of them.
    if constexpr (I < std::variant_size_v<Value>) {
      std::variant_alternative_t<I, Value> made;
      return Kind<decltype(made)>::name == name ? (found(made), true) : find<F, I + 1>(found);
    }
    return false;
  }
  // An exception from an argument is reported here and `value` stays as it was, because `made` is
  // moved into it only after all arguments were read.
  void readArguments(JsonView from) try {
    const bool known = find([&](auto& made) {
      // The name is known, but null counts as no arguments, so the choice is left to finish.
      if (from.value().isNull())
        return;
      Kind<std::decay_t<decltype(made)>>::arguments(
          made, [&](const char* argument, auto& into) { read(from, argument, into, converter); });
      value = std::move(made);
    });
    // Also reached when the arguments stand before their name: the name is still unset then, and
    // the message ends after the equals sign.
    if (!known)
      converter.exceptionHandler("Undefined type name=" + name.value_or(""));
  } catch (const std::exception& error) {
    converter.exceptionHandler(error.what());
  }
  Value finish() {
    // Index 0 means that no arguments were taken. A room_start then gets its default value, a
    // periodic is reported and stays std::monostate, and an unset name finds nothing and reports
    // nothing.
    if (value.index() == 0)
      find([&](auto& made) {
        using T = std::decay_t<decltype(made)>;
        if constexpr (requires { Kind<T>::worksWithoutArguments; })
          value = made;
        else
          converter.exceptionHandler("Not found default constructor for type " + eng::typeName(typeid(T)));
      });
    // `value` is a member, so without std::move the return would copy it.
    return std::move(value);
  }
};

constexpr const char *kTaskName = "name", *kTriggerName = "trigger_name", *kTriggerArgs = "trigger_args",
                     *kActionName = "action_name", *kActionArgs = "action_args";

ManagedTask readTask(JsonView json, const Converter& converter) {
  Reading<TaskTrigger> trigger{converter};
  Reading<TaskAction> action{converter};
  ManagedTask task;
  // Null counts as a missing name; any other value that is no text is reported and leaves the name
  // as it was.
  const auto readName = [&](JsonView from, std::optional<std::string>& into) {
    if (const auto* text = from.value().getIf<std::string>())
      into = *text;
    else if (!from.value().isNull())
      converter.exceptionHandler(std::string("A name in a task is ") + from.value().kind());
  };
  for (const auto& [member, value] : json.members())
    if (member == kTaskName)
      readName(value, task.Name);
    else if (member == kTriggerName)
      readName(value, trigger.name);
    else if (member == kActionName)
      readName(value, action.name);
    else if (member == kTriggerArgs)
      trigger.readArguments(value);
    else if (member == kActionArgs)
      action.readArguments(value);
  task.Trigger = trigger.finish();
  task.Action = action.finish();
  return task;
}
template <class Value>
void writePart(JsonObject& task, const char* nameMember, const char* argsMember, const Value& value,
               const Converter& converter) {
  std::visit(
      [&](const auto& part) {
        using T = std::decay_t<decltype(part)>;
        // A part without a kind writes neither member. A kind without arguments still writes an
        // empty object.
        if constexpr (!std::is_same_v<T, std::monostate>) {
          JsonObject arguments;
          Kind<T>::arguments(
              part, [&](const char* argument, const auto& from) { write(arguments, argument, from, converter); });
          task.push_back({nameMember, Kind<T>::name});
          task.push_back({argsMember, std::move(arguments)});
        }
      },
      value);
}
}  // namespace

ManagedTaskJsonConverter::ManagedTaskJsonConverter()
    : exceptionHandler([](const std::string& error) { eng::logError("{}", error); }) {}
std::vector<ManagedTask> ManagedTaskJsonConverter::ReadTasks(JsonView list) const {
  std::vector<ManagedTask> tasks;
  for (JsonView item : list.items())
    if (item.value().is<JsonObject>())
      tasks.push_back(readTask(item, *this));
  return tasks;
}
JsonValue ManagedTaskJsonConverter::WriteTasks(const std::vector<ManagedTask>& tasks) const {
  JsonArray list;
  for (const ManagedTask& task : tasks) {
    JsonObject members;
    // An empty name is left out and so comes back unset. Enabled has no member either; a task that
    // is read has its default, true.
    if (task.Name && !task.Name->empty())
      members.push_back({kTaskName, *task.Name});
    writePart(members, kTriggerName, kTriggerArgs, task.Trigger, *this);
    writePart(members, kActionName, kActionArgs, task.Action, *this);
    list.push_back(std::move(members));
  }
  return list;
}
}  // namespace Quarnel::GameServer
