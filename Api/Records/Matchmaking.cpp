#include "Api/Records/Matchmaking.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(SearchMatchTaskDto)
RECORD_RULES(GameAddress)
RECORD_RULES(MatchmakingStateDto)
RECORD_RULES(SearchMatchRequestDto)
RECORD_RULES(MatchInfoDto)
RECORD_RULES(MatchTypeInfoDto)
RECORD_RULES(MatchTypesDto)
RECORD_RULES(MatchmakingDetailItemDto)
RECORD_RULES(MatchmakingLobbyDetailsDto)
RECORD_RULES(SearchMatchTaskUpdateDto)
RECORD_RULES(GameConnectionInfo)
}  // namespace Quarnel::Api
