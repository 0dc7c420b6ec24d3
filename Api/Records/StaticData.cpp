#include "Api/Records/StaticData.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(RatingScalePair)
RECORD_RULES(ClientStaticData)
RECORD_RULES(ClientVersionDto)
RECORD_RULES(ClientGameServerInfoDto)
RECORD_RULES(PageDtoClientGameServerInfoDto)
RECORD_RULES(ClientConnectionInfoDto)
RECORD_RULES(MatchModeClientDescription)
RECORD_RULES(CurrencyPair)
RECORD_RULES(WalletOperationData)
RECORD_RULES(WalletOperationConfig)
RECORD_RULES(WalletOperationsConfigs)
}  // namespace Quarnel::Api
