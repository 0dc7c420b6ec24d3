#include "Api/Admin/BotConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(TankAIConfigDto)
RECORD_RULES(BotAIPreset)
RECORD_RULES(BotConfiguration)
}  // namespace Quarnel::Api
