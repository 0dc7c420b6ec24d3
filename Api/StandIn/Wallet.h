/*
 * Declares the player's wallet: deposits and withdrawals leave pending rows in the shared Player,
 * and Advance, called again as time passes, settles them and notifies the player.
 */
#pragma once
#include "Api/Records/StaticData.h"
#include "Api/StandIn/Notifications.h"

namespace Quarnel::Api::StandIn {
// Dollars and gold on their way in, out and into each other.
class Wallet {
 public:
  Wallet(Player& player, Notifications& notifications) : _player(player), _notifications(notifications) {}
  void Advance();  // decides what is pending

  // Leaves the balance alone until Advance approves the deposit.
  void DepositArrives(const Decimal& usd);
  // Moves UserGetWalletOperations on to the next rate; where that alters the terms, fingerprints
  // given out earlier are refused.
  void TermsChange() { ++_player.account.NewTerms; }

  UserCryptoWalletDto UserCreateCryptoWallet(UserCreateCryptoWalletRequestDto request);
  UserCryptoWalletsDto UserGetCryptoWallets();
  WalletOperationsConfigs UserGetWalletOperations();
  UserWalletConvertTransactionResultDto UserPostWalletConvert(UserWalletConvertRequest request);
  void UserPostWalletWithdrawal(UserWalletWithdrawalRequest request);
  PageDtoUserWalletHistoryRow UserPostWalletHistory(Text type, Optional<int> page, Optional<int> size);

 private:
  UserCryptoWalletDto WithAddress(UserCryptoWalletDto row) const;
  void Decide(UserWalletHistoryRow& row);
  // Both objects are borrowed and must outlive this one.
  Player& _player;
  Notifications& _notifications;
};
}  // namespace Quarnel::Api::StandIn
