#include "Api/Records/MatchResult.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(MatchPlayerResult)
}  // namespace Quarnel::Api
