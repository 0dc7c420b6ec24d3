#include "Api/Records/TankStatistics.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(TankLeaderboardRowDto)
RECORD_RULES(TankLeaderboardDto)
RECORD_RULES(TankStatisticDto)
}  // namespace Quarnel::Api
