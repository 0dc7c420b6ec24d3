#include "Api/StandIn/Wallet.h"
#include <algorithm>

namespace Quarnel::Api::StandIn {
static WalletOperationConfig Terms(int min, int max, float commission, int fee, const char* fingerprint) {
  return {.Status = "active",
          .Data = WalletOperationData{.Min = min, .Max = max, .Commission = commission, .Fee = fee},
          .Fingerprint = fingerprint};
}
static WalletOperationConfig Conversion(int code, const char* name, float ratio, const char* fingerprint) {
  WalletOperationConfig terms = Terms(1, 10000, 0.1f, 1, fingerprint);
  terms.CurrencyPair = CurrencyPair{.Code = code, .DisplayName = name};
  terms.Data->ConvertRatio = ratio;
  return terms;
}
Wallet::Wallet(Player& player)
    : player_(player),
      wallets_{
          .Wallets =
              {{UserCryptoWalletDto{.Network = "bsc",
                                    .Currency = "USDT",
                                    .WalletAddress = "0x1f2e3d4c5b6a79880716253443526170a1b2c3d4",
                                    .Active = true,
                                    .Withdraw = true,
                                    .Deposit = true},
                UserCryptoWalletDto{
                    .Network = "ethereum", .Currency = "USDC", .Active = true, .Withdraw = true, .Deposit = true}}}},
      terms_{.Deposit = Terms(2, 800, 0, 0, "deposit-1"),
             .Withdrawal = Terms(3, 900, 0.05f, 2, "withdrawal-1"),
             .Convert = {{Conversion(1, "gold/usd", 0.1f, "convert-1"), Conversion(2, "usd/gold", 10, "convert-2")}}} {}

void Wallet::Write(UserWalletHistoryRow row) {
  row.Id = static_cast<std::int64_t>(history_.size()) + 1;
  row.CreatedAt = DateTime::utc(eng::now());
  history_.insert(history_.begin(), std::move(row));
}
void Wallet::DepositArrives(const Decimal& usd) {
  player_.ChangeUsd(usd);
  Write({.TransactionType = "deposit",
         .Type = "deposit",
         .Network = "bsc",
         .Currency = "USDT",
         .TxId = "0x010203",
         .Amount = usd,
         .Status = "approved"});
}

UserCryptoWalletDto Wallet::UserCreateCryptoWallet(UserCreateCryptoWalletRequestDto request) {
  for (auto& wallet : *wallets_.Wallets)
    if (wallet->Network == request.Network && wallet->SubNetwork == request.SubNetwork &&
        wallet->Currency == request.Currency) {
      wallet->WalletAddress = "0x" + std::string(39, '0') + std::to_string(&wallet - wallets_.Wallets->data());
      return *wallet;
    }
  throw Refusal{400, "there are no such wallets"};
}

static void Check(const WalletOperationConfig& terms, const Text& fingerprint, const Decimal& amount) {
  if (terms.Fingerprint != fingerprint)
    throw Refusal{409, "the terms have changed"};
  if (amount < *terms.Data->Min || amount > *terms.Data->Max)
    throw Refusal{400, "from " + terms.Data->Min->text() + " to " + terms.Data->Max->text()};
}
static Decimal Without(const Decimal& amount, const WalletOperationData& terms) {
  return std::max(Decimal(0), amount * (Decimal(1) - Decimal::ofFloat(terms.Commission)) - terms.Fee);
}
UserWalletConvertTransactionResultDto Wallet::UserPostWalletConvert(UserWalletConvertRequest request) {
  for (const auto& terms : *terms_.Convert)
    if (terms->CurrencyPair->Code == request.PairCode) {
      Check(*terms, request.Fingerprint, request.Amount);
      const WalletOperationData& data = *terms->Data;
      const Decimal result = (Without(request.Amount, data) * Decimal::ofFloat(*data.ConvertRatio)).rounded(6);
      const bool sellsGold = request.PairCode == 1;
      if (sellsGold) {
        player_.ChangeGold(-request.Amount);
        player_.ChangeUsd(result);
      } else {
        player_.ChangeUsd(-request.Amount);
        player_.ChangeGold(result);
      }
      return {.FromCurrency = sellsGold ? "gold" : "usd",
              .ToCurrency = sellsGold ? "usd" : "gold",
              .SourceFromAmount = request.Amount,
              .FinalToAmount = result,
              .ConvertRatio = *data.ConvertRatio,
              .Commission = data.Commission,
              .Fee = data.Fee};
    }
  throw Refusal{400, "there is no such pair of currencies"};
}
void Wallet::UserPostWalletWithdrawal(UserWalletWithdrawalRequest request) {
  Check(*terms_.Withdrawal, request.Fingerprint, request.Amount);
  player_.ChangeUsd(-request.Amount);
  Write({.TransactionType = "withdraw",
         .Type = "withdraw",
         .Network = request.Network,
         .SubNetwork = request.SubNetwork,
         .Currency = request.Currency,
         .Amount = request.Amount,
         .Status = "pending"});
}
PageDtoUserWalletHistoryRow Wallet::UserPostWalletHistory(Text type, Optional<int> page, Optional<int> size) {
  std::vector<UserWalletHistoryRow> rows;
  std::ranges::copy_if(history_, std::back_inserter(rows), [&](const auto& row) { return !type || row.Type == type; });
  return PageOf<PageDtoUserWalletHistoryRow>(rows, page, size);
}
}  // namespace Quarnel::Api::StandIn
