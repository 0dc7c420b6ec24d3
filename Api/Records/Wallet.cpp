#include "Api/Records/Wallet.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(UserCreateCryptoWalletRequestDto)
RECORD_RULES(UserCryptoWalletDto)
RECORD_RULES(UserCryptoWalletsDto)
RECORD_RULES(UserWalletConvertRequest)
RECORD_RULES(UserWalletConvertTransactionResultDto)
RECORD_RULES(UserWalletWithdrawalRequest)
RECORD_RULES(UserWalletHistoryRow)
RECORD_RULES(PageDtoUserWalletHistoryRow)
RECORD_RULES(WalletNotificationData)
}  // namespace Quarnel::Api
