// The player's crypto wallets and what moves through them.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct UserCreateCryptoWalletRequestDto {
  RECORD;
  Text Network;
  Text SubNetwork;
  Text Currency;
};

struct UserCryptoWalletDto {
  RECORD;
  Text Network;
  Text SubNetwork;
  Text Currency;
  Text WalletAddress;
  bool Active = false;
  bool Withdraw = false;
  bool Deposit = false;
};

struct UserCryptoWalletsDto {
  RECORD;
  List<Optional<UserCryptoWalletDto>> Wallets;
};

struct UserWalletConvertRequest {
  RECORD;
  Decimal Amount;
  std::int32_t PairCode = 0;
  Text Fingerprint;
};

struct UserWalletConvertTransactionResultDto {
  RECORD;
  Text FromCurrency;
  Text ToCurrency;
  Decimal SourceFromAmount;
  Decimal FinalToAmount;
  float ConvertRatio = 0;
  float Commission = 0;
  Decimal Fee;
};

struct UserWalletWithdrawalRequest {
  RECORD;
  Decimal Amount;
  Text Network;
  Text SubNetwork;
  Text Currency;
  Text Fingerprint;
};

struct UserWalletHistoryRow {
  RECORD;
  Optional<std::int64_t> Id;
  Text ExtId;
  DateTime CreatedAt;
  Text TransactionType;
  Text Type;
  Text Network;
  Text SubNetwork;
  Text Currency;
  Text TxId;
  Decimal Amount;
  Text Status;
};

PAGE(PageDtoUserWalletHistoryRow, UserWalletHistoryRow);
struct WalletNotificationData {
  RECORD;
  std::int64_t Id = 0;
  Text ExtId;
  Text Type;
  Text Status;
  Text Network;
  Text SubNetwork;
  Text Currency;
  Text UserWallet;
  Optional<Decimal> Amount;
  Text TxId;
  Text Comment;
};
}  // namespace Quarnel::Api
