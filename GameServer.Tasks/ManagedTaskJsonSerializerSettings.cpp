/*
 * Pairs each kind of trigger and action with its name in JSON and with the way its arguments are
 * read and written. A TaskArguments specialization holds both directions for one type, and its
 * read and write have to agree on the member names. CreateDefaultManagedTaskConverter registers
 * the types under their names, and Default keeps one such converter for all callers. Tasks inside
 * a register_tasks action go back through the converter that was passed in.
 */
#include "GameServer.Tasks/ManagedTaskJsonSerializerSettings.h"
#include <algorithm>
#include "Engine/Base/Text.h"
#include "Engine/Data/SnakeCase.h"
#include "GameServer.Tasks/TaskActions.h"
#include "GameServer.Tasks/TaskTriggers.h"

namespace Quarnel::GameServer {
using eng::JsonArray, eng::JsonObject, eng::JsonView;
using Converter = ManagedTaskJsonConverter;

// Enumerations are words: ExtraChance is "extra_chance". Their numbers, from 0, can be read too.
template <class E>
static std::vector<std::string> wordsOf() {
  // readWord and writeWord both take a word's place in this list for the enumerator's number, so
  // the names must follow the values from 0 without gaps.
  std::vector<std::string> words;
  for (const std::string_view name : eng::split(names(E()), ' '))
    words.push_back(eng::snakeCase(name));
  return words;
}

// A missing member leaves `value` as it was, so unset stays distinct from the first word, number
// 0.
template <class E>
static void readWord(JsonView args, const char* member, std::optional<E>& value) {
  const std::optional<JsonView> found = args.find(member);
  if (!found)
    return;
  const auto words = wordsOf<E>();
  const auto* word = found->value().getIf<std::string>();
  // For an unknown word find gives the end, so the index becomes words.size(). With four words
  // that is 4, which the check refuses, as it does a number such as -1.
  const auto index = word ? std::ranges::find(words, *word) - words.begin() : found->as<int>();
  if (index < 0 || index >= std::ssize(words))
    found->fail("there is no such value");
  value = static_cast<E>(index);
}
template <class E>
static void writeWord(JsonObject& args, const char* member, std::optional<E> value) {
  if (value)
    args.push_back({member, wordsOf<E>().at(static_cast<std::size_t>(*value))});
}

template <>
struct TaskArguments<TaskTriggerAtTime> {
  static TaskTriggerAtTime read(JsonView args, const Converter&) { return TaskTriggerAtTime(args.get("time", 0)); }
  static JsonObject write(const TaskTriggerAtTime& trigger, const Converter&) { return {{"time", trigger.Time}}; }
};
template <>
struct TaskArguments<TaskTriggerTimeRange> {
  static TaskTriggerTimeRange read(JsonView args, const Converter&) {
    return {args.get("min", 0.0f), args.get("max", 0.0f)};
  }
  static JsonObject write(const TaskTriggerTimeRange& trigger, const Converter&) {
    return {{"min", trigger.Min}, {"max", trigger.Max}};
  }
};
template <>
struct TaskArguments<TaskTriggerTimeRanges> {
  static TaskTriggerTimeRanges read(JsonView args, const Converter&) {
    std::vector<TimeRange> ranges;
    for (JsonView range : args["ranges"].items())
      ranges.push_back({range.get("min", 0.0f), range.get("max", 0.0f)});
    return TaskTriggerTimeRanges(std::move(ranges));
  }
  static JsonObject write(const TaskTriggerTimeRanges& trigger, const Converter&) {
    JsonArray ranges;
    for (const TimeRange& range : trigger.Ranges)
      ranges.push_back(JsonObject{{"min", range.Min}, {"max", range.Max}});
    return {{"ranges", std::move(ranges)}};
  }
};
template <>
struct TaskArguments<TaskTriggerPeriodic> {
  static TaskTriggerPeriodic read(JsonView args, const Converter&) {
    return {args.get("initial_delay", 0), args.get("fixed_rate", 0)};
  }
  static JsonObject write(const TaskTriggerPeriodic& trigger, const Converter&) {
    return {{"initial_delay", trigger.InitialDelay}, {"fixed_rate", trigger.FixedRate}};
  }
};
template <>
struct TaskArguments<TaskTriggerRoomStart> {
  static TaskTriggerRoomStart read(JsonView, const Converter&) { return {}; }
  // Only the name matters for this kind, so the arguments are an empty object.
  static JsonObject write(const TaskTriggerRoomStart&, const Converter&) { return {}; }
};
template <>
struct TaskArguments<SpawnBonusAction> {
  static SpawnBonusAction read(JsonView args, const Converter&) {
    SpawnBonusAction action;
    readWord(args, "type", action.Type);
    readWord(args, "activation_type", action.ActivationType);
    return action;
  }
  static JsonObject write(const SpawnBonusAction& action, const Converter&) {
    JsonObject args;
    writeWord(args, "type", action.Type);
    writeWord(args, "activation_type", action.ActivationType);
    return args;
  }
};
template <>
struct TaskArguments<RegisterTasksAction> {
  static RegisterTasksAction read(JsonView args, const Converter& converter) {
    // Without a list the action is still made, and registers nothing.
    const auto tasks = args.find("tasks");
    return RegisterTasksAction(tasks ? converter.ReadTasks(*tasks) : std::vector<ManagedTask>());
  }
  static JsonObject write(const RegisterTasksAction& action, const Converter& converter) {
    // Uses the converter at hand and not Default(), so nested tasks are written with the same
    // registrations as the outer ones.
    return {{"tasks", converter.WriteTasks(action.Tasks)}};
  }
};

const Converter& ManagedTaskJsonSerializerSettings::Default() {
  // A local static is made on the first call, and just once even when threads call at the same
  // time. Callers share it, so it is handed out as const.
  static const Converter converter = CreateDefaultManagedTaskConverter();
  return converter;
}
Converter ManagedTaskJsonSerializerSettings::CreateDefaultManagedTaskConverter() {
  Converter converter;
  // These names stand in JSON texts; with one changed, texts that use the old name no longer
  // match.
  converter.RegisterTrigger<TaskTriggerAtTime>("at_time");
  converter.RegisterTrigger<TaskTriggerTimeRange>("time_range");
  converter.RegisterTrigger<TaskTriggerTimeRanges>("time_ranges");
  converter.RegisterTrigger<TaskTriggerPeriodic>("periodic");
  converter.RegisterTrigger<TaskTriggerRoomStart>("room_start");
  converter.RegisterAction<SpawnBonusAction>("spawn_bonus");
  converter.RegisterAction<RegisterTasksAction>("register_tasks");
  return converter;
}
}  // namespace Quarnel::GameServer
