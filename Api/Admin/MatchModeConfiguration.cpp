#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(GSCaptureFlagSettings)
RECORD_RULES(GSCaptureBaseSettings)
RECORD_RULES(BucketGrade)
RECORD_RULES(GroupByConfig)
RECORD_RULES(MatchRatingConfig)
RECORD_RULES(MatchExpConfig)
RECORD_RULES(MatchGoldRewardConfig)
RECORD_RULES(MatchModeBotConfig)
RECORD_RULES(MatchModeConfig)
}  // namespace Quarnel::Api
