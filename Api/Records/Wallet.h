// The player's crypto wallets and what moves through them.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct UserCreateCryptoWalletRequestDto {
  RECORD(UserCreateCryptoWalletRequestDto);
  FIELD(Text, Network, Required);
  FIELD(Text, SubNetwork);
  FIELD(Text, Currency, Required);
};

struct UserCryptoWalletDto {
  RECORD(UserCryptoWalletDto);
  FIELD(Text, Network, Required);
  FIELD(Text, SubNetwork);
  FIELD(Text, Currency, Required);
  FIELD(Text, WalletAddress);
  FIELD(bool, Active, Required);
  FIELD(bool, Withdraw, Required);
  FIELD(bool, Deposit, Required);
};

struct UserCryptoWalletsDto {
  RECORD(UserCryptoWalletsDto);
  FIELD(List<Optional<UserCryptoWalletDto>>, Wallets, Required);
};

struct UserWalletConvertRequest {
  RECORD(UserWalletConvertRequest);
  FIELD(Decimal, Amount, Required);
  FIELD(std::int32_t, PairCode, Required);
  FIELD(Text, Fingerprint, Required);
};

struct UserWalletConvertTransactionResultDto {
  RECORD(UserWalletConvertTransactionResultDto);
  FIELD(Text, FromCurrency, Required);
  FIELD(Text, ToCurrency, Required);
  FIELD(Decimal, SourceFromAmount, Required);
  FIELD(Decimal, FinalToAmount, Required);
  FIELD(float, ConvertRatio, Required);
  FIELD(float, Commission, Required);
  FIELD(Decimal, Fee, Required);
};

struct UserWalletWithdrawalRequest {
  RECORD(UserWalletWithdrawalRequest);
  FIELD(Decimal, Amount, Required);
  FIELD(Text, Network, Required);
  FIELD(Text, SubNetwork);
  FIELD(Text, Currency, Required);
  FIELD(Text, Fingerprint, Required);
};

struct UserWalletHistoryRow {
  RECORD(UserWalletHistoryRow);
  FIELD(Optional<std::int64_t>, Id);
  FIELD(Text, ExtId);
  FIELD(DateTime, CreatedAt, Required);
  FIELD(Text, TransactionType, Required);
  FIELD(Text, Type);
  FIELD(Text, Network, Required);
  FIELD(Text, SubNetwork);
  FIELD(Text, Currency, Required);
  FIELD(Text, TxId);
  FIELD(Decimal, Amount, Required);
  FIELD(Text, Status, Required);
};

PAGE(PageDtoUserWalletHistoryRow, UserWalletHistoryRow);
struct WalletNotificationData {
  RECORD(WalletNotificationData);
  FIELD(std::int64_t, Id, Required);
  FIELD(Text, ExtId);
  FIELD(Text, Type, Required);
  FIELD(Text, Status, Required);
  FIELD(Text, Network);
  FIELD(Text, SubNetwork);
  FIELD(Text, Currency);
  FIELD(Text, UserWallet);
  FIELD(Optional<Decimal>, Amount);
  FIELD(Text, TxId);
  FIELD(Text, Comment);
};
}  // namespace Quarnel::Api
