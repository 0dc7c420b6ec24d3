// Made-up terms and history of the wallet.
#pragma once
#include "Api/Records/StaticData.h"
#include "Api/Records/Wallet.h"

namespace Quarnel::Api::OfflineWallet {
WalletOperationsConfigs Operations();
PageDtoUserWalletHistoryRow History(const Text& type, std::int32_t page, std::int32_t size);  // 1000 rows of today
UserWalletHistoryRow GenerateUserWalletHistoryRow(std::int32_t ind);
}  // namespace Quarnel::Api::OfflineWallet
