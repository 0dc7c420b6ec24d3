// When a room's task happens. Times are seconds of the match.
#pragma once
#include <vector>
#include "GameServer.Records/RoomSettings.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
struct TaskTriggerAtTime : ITaskTrigger {
  explicit TaskTriggerAtTime(int time) : Time(time) {}
  const int Time;
};
struct TaskTriggerTimeRange : ITaskTrigger {  // once, at a random second
  TaskTriggerTimeRange(float min, float max) : Min(min), Max(max) {}
  const float Min, Max;
};
struct TaskTriggerTimeRanges : ITaskTrigger {  // once in each range
  explicit TaskTriggerTimeRanges(std::vector<TimeRange> ranges) : Ranges(std::move(ranges)) {}
  const std::vector<TimeRange> Ranges;
};
struct TaskTriggerPeriodic : ITaskTrigger {
  TaskTriggerPeriodic(int initialDelay, int fixedRate) : InitialDelay(initialDelay), FixedRate(fixedRate) {}
  const int InitialDelay;  // from when the task starts
  const int FixedRate;     // at least 1; less counts as 1
};
struct TaskTriggerRoomStart : ITaskTrigger {};  // with the main period; at once when that has begun
}  // namespace Quarnel::GameServer
