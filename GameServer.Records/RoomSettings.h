// How long and by which rules a room plays. Times are seconds.
#pragma once
#include <cstdint>
#include <vector>

namespace Quarnel::GameServer {
struct TimeRange {  // from Min, without Max
  float Min = 0, Max = 0;
  bool IsInRange(float value) const { return Min <= value && value < Max; }
  bool operator==(const TimeRange&) const = default;
};
struct RoomTimings {
  float delayWaitOtherUsers = 15;              // the pre-game wait
  float invincibilityTimeBeforeGameTimer = 3;  // from the start of the main period
  float mainGameTimer = 300;                   // the main period
};
struct SurvivalHitRange {  // one window of the death zone, in the time of the extra period
  TimeRange startStopHit;
  std::int32_t countDamage = 0;  // in thousandths, like armour
  std::int32_t everySeconds = 0;
};
struct CaptureFlagSettings {
  float additionTime = 60;
  std::int32_t flagsForWin = 3;  // 0: the number of flags does not end the match
};
struct CaptureBaseSettings {
  float additionTime = 60;
  std::int32_t baseHealth = 5;
  std::int32_t teamRespawnCount = 10;  // of all its tanks together
  std::int32_t teamsCount = 3;
};
}  // namespace Quarnel::GameServer
