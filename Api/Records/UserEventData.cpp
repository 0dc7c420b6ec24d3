#include "Api/Records/UserEventData.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(UserEventDataFriend)
RECORD_RULES(UserEventDataGroup)
RECORD_RULES(UserEventDataGroupInvite)
RECORD_RULES(UserEventDataGroupMember)
RECORD_RULES(UserEventDataGroupOffer)
RECORD_RULES(UserEventDataLogout)
RECORD_RULES(UserEventDataMatchmaking)
RECORD_RULES(UserEventDataNewConnection)
RECORD_RULES(UserEventDataNotification)
RECORD_RULES(UserEventDataOtherProfile)
RECORD_RULES(UserEventDataStore)
RECORD_RULES(UserEventDataTank)
RECORD_RULES(UserEventDataUser)
}  // namespace Quarnel::Api
