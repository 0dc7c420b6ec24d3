#include "Api/Admin/ServiceConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(AccessTokenConfigurationApp)
RECORD_RULES(AppleSignInConfig)
RECORD_RULES(GooglePlayGamesConfig)
RECORD_RULES(ClientStaticDataConfig)
RECORD_RULES(ClientVersionConfiguration)
RECORD_RULES(ManagedTaskDto)
RECORD_RULES(GameServerConfiguration)
RECORD_RULES(GameServerInstanceConfiguration)
RECORD_RULES(TaskStatusDto)
}  // namespace Quarnel::Api
