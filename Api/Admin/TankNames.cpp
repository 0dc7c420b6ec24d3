#include "Api/Admin/TankNames.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(TankNameRecord)
RECORD_RULES(CountryInfoDto)
RECORD_RULES(PerkInfoDto)
RECORD_RULES(TankModelPartsDto)
RECORD_RULES(TankModelPartEffect)
RECORD_RULES(TankModelEffectConfiguration)
RECORD_RULES(TankPartPatchDto)
RECORD_RULES(TankDistributePointPartDto)
RECORD_RULES(TankDistributePointResponse)
RECORD_RULES(TankSetUserRequest)
}  // namespace Quarnel::Api
