// Rooms, groups, search ranges, ranks and the free tank.
#pragma once
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct GSRoomTimings {
  RECORD;
  Optional<std::int32_t> DelayWaitOtherUsers;
  Optional<std::int32_t> InvincibilityTimeBeforeGameTimer;
  Optional<std::int32_t> MainGameTimer;
};

struct MatchGroupConfig {
  RECORD;
  std::int32_t GroupSize = 0;
  std::int32_t AcceptInviteDurationSeconds = 0;
};

struct SearchRangeDto {
  RECORD;
  std::int32_t GroupMin = 0;
  std::int32_t GroupMax = 0;
  Optional<std::int32_t> ValueMin;
  std::int32_t Value = 0;
  Optional<std::int32_t> ValueMax;
};

struct RankRatingRow {
  RECORD;
  std::int32_t Rank = 0;
  std::int32_t Rating = 0;
  std::int32_t Limit = 0;
};

struct FreeTankConfiguration {
  RECORD;
  bool Enabled = false;
  Optional<TankTemplateDto> Template;
};
}  // namespace Quarnel::Api
