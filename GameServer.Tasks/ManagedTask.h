// Something that a room does by itself during a match: when the trigger fires, the action happens. Times are seconds of
// the match.
#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>
#include "GameServer.Records/MatchEnums.h"
#include "GameServer.Records/RoomSettings.h"

namespace Quarnel::GameServer {
struct TaskTriggerAtTime {
  int Time = 0;
};
struct TaskTriggerTimeRange {  // once, at a random second
  float Min = 0, Max = 0;
};
struct TaskTriggerTimeRanges {  // once in each range
  std::vector<TimeRange> Ranges;
};
struct TaskTriggerPeriodic {
  int InitialDelay = 0;  // from when the task starts
  int FixedRate = 0;     // at least 1; less counts as 1
};
struct TaskTriggerRoomStart {};  // with the main period; at once when that has begun

struct SpawnBonusAction {  // of a random kind among those asked for
  std::optional<MapBonusType> Type = {};
  std::optional<BonusActivationType> ActivationType = {};  // goes before `Type`
};
struct ManagedTask;
struct RegisterTasksAction {  // adds them to the room's tasks
  std::vector<ManagedTask> Tasks;
};

// Without a trigger it never starts by itself.
using TaskTrigger = std::variant<std::monostate, TaskTriggerAtTime, TaskTriggerTimeRange, TaskTriggerTimeRanges,
                                 TaskTriggerPeriodic, TaskTriggerRoomStart>;
using TaskAction = std::variant<std::monostate, SpawnBonusAction, RegisterTasksAction>;

struct ManagedTask {
  TaskTrigger Trigger = {};
  TaskAction Action = {};
  std::optional<std::string> Name = {};  // in a room's list a later task replaces an earlier one of the same name
  bool Enabled = true;                   // starts when it is added
};
}  // namespace Quarnel::GameServer
