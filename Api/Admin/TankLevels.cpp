#include "Api/Admin/TankLevels.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(TankStatistic)
RECORD_RULES(TankStatisticPatchRequest)
RECORD_RULES(TankStatsPatchRequest)
RECORD_RULES(TankStatsTemplate)
RECORD_RULES(TankLevelRow)
RECORD_RULES(TankLevelUpResponseDto)
RECORD_RULES(LevelExpDto)
RECORD_RULES(LevelStatsDto)
}  // namespace Quarnel::Api
