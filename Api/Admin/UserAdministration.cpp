#include "Api/Admin/UserAdministration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(UserEntity)
RECORD_RULES(UserPatchRequest)
RECORD_RULES(RegisterUserCommand)
RECORD_RULES(ChangeBalanceRequest)
RECORD_RULES(ChangeUserBoosterRequest)
RECORD_RULES(UserTransactionType)
RECORD_RULES(CurrencyType)
RECORD_RULES(UserBalanceHistoryEntity)
RECORD_RULES(GenerateAuthCodeRequest)
RECORD_RULES(PageDtoUserEntity)
RECORD_RULES(PageDtoUserBalanceHistoryEntity)
}  // namespace Quarnel::Api
