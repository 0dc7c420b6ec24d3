#include "Api/Records/Wallet.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(UserCreateCryptoWalletRequestDto) {
  FIELD(Network, Required);
  FIELD(SubNetwork);
  FIELD(Currency, Required);
}
FIELDS(UserCryptoWalletDto) {
  FIELD(Network, Required);
  FIELD(SubNetwork);
  FIELD(Currency, Required);
  FIELD(WalletAddress);
  FIELD(Active, Required);
  FIELD(Withdraw, Required);
  FIELD(Deposit, Required);
}
FIELDS(UserCryptoWalletsDto) { FIELD(Wallets, Required); }
FIELDS(UserWalletConvertRequest) {
  FIELD(Amount, Required);
  FIELD(PairCode, Required);
  FIELD(Fingerprint, Required);
}
FIELDS(UserWalletConvertTransactionResultDto) {
  FIELD(FromCurrency, Required);
  FIELD(ToCurrency, Required);
  FIELD(SourceFromAmount, Required);
  FIELD(FinalToAmount, Required);
  FIELD(ConvertRatio, Required);
  FIELD(Commission, Required);
  FIELD(Fee, Required);
}
FIELDS(UserWalletWithdrawalRequest) {
  FIELD(Amount, Required);
  FIELD(Network, Required);
  FIELD(SubNetwork);
  FIELD(Currency, Required);
  FIELD(Fingerprint, Required);
}
FIELDS(UserWalletHistoryRow) {
  FIELD(Id);
  FIELD(ExtId);
  FIELD(CreatedAt, Required);
  FIELD(TransactionType, Required);
  FIELD(Type);
  FIELD(Network, Required);
  FIELD(SubNetwork);
  FIELD(Currency, Required);
  FIELD(TxId);
  FIELD(Amount, Required);
  FIELD(Status, Required);
}
PAGE_FIELDS(PageDtoUserWalletHistoryRow)
FIELDS(WalletNotificationData) {
  FIELD(Id, Required);
  FIELD(ExtId);
  FIELD(Type, Required);
  FIELD(Status, Required);
  FIELD(Network);
  FIELD(SubNetwork);
  FIELD(Currency);
  FIELD(UserWallet);
  FIELD(Amount);
  FIELD(TxId);
  FIELD(Comment);
}
}  // namespace Quarnel::Api
