// Rooms, groups, search ranges, ranks and the free tank.
#pragma once
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct GSRoomTimings {
  RECORD(GSRoomTimings);
  FIELD(Optional<std::int32_t>, DelayWaitOtherUsers);
  FIELD(Optional<std::int32_t>, InvincibilityTimeBeforeGameTimer);
  FIELD(Optional<std::int32_t>, MainGameTimer);
};

struct MatchGroupConfig {
  RECORD(MatchGroupConfig);
  FIELD(std::int32_t, GroupSize);
  FIELD(std::int32_t, AcceptInviteDurationSeconds);
};

struct SearchRangeDto {
  RECORD(SearchRangeDto);
  FIELD(std::int32_t, GroupMin, Required);
  FIELD(std::int32_t, GroupMax, Required);
  FIELD(Optional<std::int32_t>, ValueMin);
  FIELD(std::int32_t, Value, Required);
  FIELD(Optional<std::int32_t>, ValueMax);
};

struct RankRatingRow {
  RECORD(RankRatingRow);
  FIELD(std::int32_t, Rank, Required);
  FIELD(std::int32_t, Rating, Required);
  FIELD(std::int32_t, Limit, Required);
};

struct FreeTankConfiguration {
  RECORD(FreeTankConfiguration);
  FIELD(bool, Enabled);
  FIELD(Optional<TankTemplateDto>, Template, Required, Wire{"prefab"});
};
}  // namespace Quarnel::Api
