#pragma once
#include "Api/Records/StaticData.h"
#include "Api/Records/Wallet.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// Dollars and gold on their way in, out and into each other.
class Wallet {
 public:
  explicit Wallet(Player& player);

  void DepositArrives(const Decimal& usd);

  UserCryptoWalletDto UserCreateCryptoWallet(UserCreateCryptoWalletRequestDto request);
  UserCryptoWalletsDto UserGetCryptoWallets() { return wallets_; }
  WalletOperationsConfigs UserGetWalletOperations() { return terms_; }
  UserWalletConvertTransactionResultDto UserPostWalletConvert(UserWalletConvertRequest request);
  void UserPostWalletWithdrawal(UserWalletWithdrawalRequest request);
  PageDtoUserWalletHistoryRow UserPostWalletHistory(Text type, Optional<int> page, Optional<int> size);

 private:
  void Write(UserWalletHistoryRow row);
  Player& player_;
  UserCryptoWalletsDto wallets_;
  WalletOperationsConfigs terms_;
  std::vector<UserWalletHistoryRow> history_;  // the latest first
};
}  // namespace Quarnel::Api::StandIn
