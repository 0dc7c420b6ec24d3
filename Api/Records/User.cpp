#include "Api/Records/User.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(UserDto)
RECORD_RULES(UserGameStatusDto)
RECORD_RULES(UserProfileDto)
RECORD_RULES(UserStatRowDto)
RECORD_RULES(UserStatsSliceDto)
RECORD_RULES(UserLeaderboardRowDto)
RECORD_RULES(UserLeaderboardDto)
}  // namespace Quarnel::Api
