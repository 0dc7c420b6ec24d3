#include "Api/Admin/StoredTank.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(TankEntity)
RECORD_RULES(TankDepositEntity)
RECORD_RULES(PageDtoTankEntity)
RECORD_RULES(PageDtoTankDepositEntity)
}  // namespace Quarnel::Api
