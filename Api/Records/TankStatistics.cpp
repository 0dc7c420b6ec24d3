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
FIELDS(TankStatisticDto) {
  FIELD(Battles);
  FIELD(Win);
  FIELD(Lose);
  FIELD(DamageProduced);
  FIELD(Kill);
  FIELD(Death);
  FIELD(Bonus);
  FIELD(DamageReceived);
}
}  // namespace Quarnel::Api
