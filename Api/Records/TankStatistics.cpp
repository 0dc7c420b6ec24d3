#include "Api/Records/TankStatistics.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(TankLeaderboardRowDto) {
  FIELD(Position);
  FIELD(UserNickname, Required);
  FIELD(UserUniqueId, Required);
  FIELD(TankName, Required);
  FIELD(TankShortName, Required);
  FIELD(TankUniqueId, Required);
  FIELD(Rating);
  FIELD(Rank);
}
FIELDS(TankLeaderboardDto) {
  FIELD(Pinned, Required);
  FIELD(Rows, Required);
  FIELD(Total);
}
TANK_STATISTIC_FIELDS(TankStatisticDto)
}  // namespace Quarnel::Api
