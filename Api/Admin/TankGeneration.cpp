#include "Api/Admin/TankGeneration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(DurabilityPenalty)
RECORD_RULES(ProfitCalcArgsData)
RECORD_RULES(GenerateTankBatchTask)
RECORD_RULES(GenerateTankRequest)
RECORD_RULES(GenerateTankResponse)
}  // namespace Quarnel::Api
