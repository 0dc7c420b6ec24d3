#include "Api/Admin/RoomConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(GSRoomTimings)
RECORD_RULES(MatchGroupConfig)
RECORD_RULES(SearchRangeDto)
RECORD_RULES(RankRatingRow)
RECORD_RULES(FreeTankConfiguration)
}  // namespace Quarnel::Api
