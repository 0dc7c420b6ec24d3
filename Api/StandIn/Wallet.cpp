/*
 * Moves the player's money: deposits and withdrawals wait as rows in account.Payments until
 * Advance decides them, while conversions are booked at once. Conversions and withdrawals are
 * checked against terms worked out anew from the clock, and the fingerprint in the request shows
 * whether the client saw the same ones. Addresses of wallets aren't stored but computed from the
 * wallet's key and the player's id, so the account keeps just the key and its date.
 */
#include "Api/StandIn/Wallet.h"
#include <fmt/format.h>
#include "Api/StandIn/Tables/Tables.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
// ---- what is pending
void Wallet::Advance() {
  // Rows are taken by reference, so Decide changes the stored payment, and its new status keeps it
  // from being decided again.
  for (UserWalletHistoryRow& row : _player.account.Payments)
    if (row.Status == "pending" && _player.now >= *row.CreatedAt.instant() + Tables::paymentTakes)
      Decide(row);
}
void Wallet::Decide(UserWalletHistoryRow& row) {
  const bool isOut = row.Type == "withdraw", isRejected = isOut && row.Amount > Tables::rejectedAbove;
  row.Status = isRejected ? "rejected" : "approved";
  if (!isRejected)
    row.TxId = TransactionId(_player.account, *row.Id);
  // Dollars are added in two cases: a deposit, where both are false, and a rejected withdrawal,
  // where both are true. A withdrawal of 600 was taken off on request and returns here, as it is
  // above 500; one of exactly 500 is approved, and nothing more moves.
  if (isRejected == isOut)  // it comes, or comes back
    _player.ChangeUsd(row.Amount);
  _notifications.WalletNotificationArrives({.Id = *row.Id,
                                            .ExtId = row.ExtId,
                                            .Type = row.Type,
                                            .Status = row.Status,
                                            .Network = row.Network,
                                            .SubNetwork = row.SubNetwork,
                                            .Currency = row.Currency,
                                            .Amount = row.Amount,
                                            .TxId = row.TxId});
}
void Wallet::DepositArrives(const Decimal& usd) {
  _player.Write({.Type = "deposit", .Network = "bsc", .Currency = "USDT", .Amount = usd, .Status = "pending"});
}

// ---- wallets
static std::string KeyOf(const auto& wallet) {
  // An absent part leaves its place empty but keeps the spaces. account.Wallets stores these keys,
  // and Players.cpp writes one out, so another form would no longer match them.
  return wallet.Network.value_or("") + " " + wallet.SubNetwork.value_or("") + " " + wallet.Currency.value_or("");
}
// The row is a copy, so the address doesn't get into the shared table. Unless the wallet was made
// at least two seconds ago, the row goes back unchanged.
UserCryptoWalletDto Wallet::WithAddress(UserCryptoWalletDto row) const {
  const std::string key = KeyOf(row);
  for (const auto& [made, since] : _player.account.Wallets)
    if (made == key && _player.now >= since + Tables::walletTakes)
      row.WalletAddress = fmt::format("0x{:08x}{:08x}{:08x}{:08x}{:08x}", eng::textHash(key + _player.Id()),
                                      eng::textHash(_player.Id() + key), eng::textHash(key + "a"),
                                      eng::textHash(key + "b"), eng::textHash(key + "c"));
  return row;
}
UserCryptoWalletsDto Wallet::UserGetCryptoWallets() {
  UserCryptoWalletsDto reply{.Wallets = {{}}};
  for (const UserCryptoWalletDto& row : Tables::wallets)
    reply.Wallets->push_back(WithAddress(row));
  return reply;
}
UserCryptoWalletDto Wallet::UserCreateCryptoWallet(UserCreateCryptoWalletRequestDto request) {
  const std::string key = KeyOf(request);
  const auto row = std::ranges::find(Tables::wallets, key, [](const auto& wallet) { return KeyOf(wallet); });
  if (row == Tables::wallets.end())
    throw Refusal{400, "There are no such wallets"};
  auto& made = _player.account.Wallets;
  // A repeated request keeps the first date; a new one would hide an address already shown for two
  // more seconds.
  if (std::ranges::find(made, key, &Dates::value_type::first) == made.end())
    made.emplace_back(key, _player.now);
  return WithAddress(*row);
}

// ---- operations and their terms, which a fingerprint names
WalletOperationsConfigs Wallet::UserGetWalletOperations() {
  const auto days = std::chrono::floor<std::chrono::days>(_player.now - _player.account.Since).count();
  // A day passed and a call of TermsChange each move on by one rate, and the list begins again
  // after its end: with 4 rates, 5 days and 1 change give 6 % 4 = 2.
  const auto& rate = Tables::rates[static_cast<std::size_t>(days + _player.account.NewTerms) % Tables::rates.size()];
  WalletOperationsConfigs terms = Tables::terms;
  for (auto& pair : *terms.Convert) {
    const bool buysGold = pair->CurrencyPair->DisplayName == "usd/gold";
    // At 0.02 dollars for one gold, a dollar buys 1 / 0.02 = 50 gold.
    pair->Data->ConvertRatio = buysGold ? 1 / rate.dollarsForGold : rate.dollarsForGold;
    if (buysGold)
      pair->Status = rate.buyingGold;
  }
  // Used after the ratios and states are set, so that the fingerprint covers them.
  const auto sign = [](WalletOperationConfig& row) { row.Fingerprint = std::to_string(GetHashCode(row)); };
  sign(*terms.Deposit);
  sign(*terms.Withdrawal);
  for (auto& pair : *terms.Convert)
    sign(*pair);
  return terms;
}
// The result refers into terms, so the caller must keep them alive while it reads the data. Both
// limits are themselves allowed amounts.
static const WalletOperationData& Check(const WalletOperationConfig& terms, const Text& fingerprint,
                                        const Decimal& amount) {
  if (terms.Fingerprint != fingerprint)
    throw Refusal{409, "The terms have changed"};
  if (terms.Status != "active")
    throw Refusal{409, "This is closed now"};
  if (amount < *terms.Data->Min || amount > *terms.Data->Max)
    throw Refusal{400, "From " + terms.Data->Min->text() + " to " + terms.Data->Max->text()};
  return *terms.Data;
}
UserWalletConvertTransactionResultDto Wallet::UserPostWalletConvert(UserWalletConvertRequest request) {
  const WalletOperationsConfigs terms = UserGetWalletOperations();
  for (const auto& pair : *terms.Convert)
    if (pair->CurrencyPair->Code == request.PairCode) {
      const WalletOperationData& data = Check(*pair, request.Fingerprint, request.Amount);
      // The fee comes off before the rate, in the currency given, then the commission as a
      // fraction: 100 with a fee of 1, a ratio of 0.02 and a commission of 0.05 gives 99 x 0.02 x
      // 0.95 = 1.881. An amount below the fee gives 0, not a debt.
      const Decimal result = std::max(Decimal(0), (request.Amount - data.Fee) * Decimal::ofFloat(*data.ConvertRatio) *
                                                      (Decimal(1) - Decimal::ofFloat(data.Commission)))
                                 .rounded(6);
      const bool sellsGold = pair->CurrencyPair->DisplayName == "gold/usd";
      if (sellsGold) {
        _player.ChangeGold(-request.Amount, "convert");
        _player.ChangeUsd(result);
      } else {
        _player.ChangeUsd(-request.Amount, "convert");
        _player.ChangeGold(result);
      }
      return {.FromCurrency = sellsGold ? "gold" : "usd",
              .ToCurrency = sellsGold ? "usd" : "gold",
              .SourceFromAmount = request.Amount,
              .FinalToAmount = result,
              .ConvertRatio = *data.ConvertRatio,
              .Commission = data.Commission,
              .Fee = data.Fee};
    }
  throw Refusal{400, "There is no such pair of currencies"};
}
void Wallet::UserPostWalletWithdrawal(UserWalletWithdrawalRequest request) {
  const WalletOperationsConfigs terms = UserGetWalletOperations();
  Check(*terms.Withdrawal, request.Fingerprint, request.Amount);
  if (_player.account.User.EthAccount.value_or("").empty())
    throw Refusal{400, "No wallet is linked to this account"};
  // The client sends "" for a sub-network that isn't there.
  const auto row = std::ranges::find_if(Tables::wallets, [&](const UserCryptoWalletDto& wallet) {
    return wallet.Withdraw && wallet.Network == request.Network && wallet.Currency == request.Currency &&
           wallet.SubNetwork.value_or("") == request.SubNetwork.value_or("");
  });
  if (row == Tables::wallets.end())
    throw Refusal{400, "Nothing can be withdrawn there"};
  // Taken at once, so that the balance no longer counts these dollars while the withdrawal is
  // pending; Decide gives them back on rejection.
  _player.ChangeUsd(-request.Amount);
  _player.Write({.Type = "withdraw",
                 .Network = request.Network,
                 .SubNetwork = row->SubNetwork,
                 .Currency = request.Currency,
                 .Amount = request.Amount,
                 .Status = "pending"});
}
PageDtoUserWalletHistoryRow Wallet::UserPostWalletHistory(Text type, Optional<int> page, Optional<int> size) {
  std::vector<UserWalletHistoryRow> rows;
  for (const auto& row : _player.account.Payments)
    if (!type || row.Type == type) {
      rows.push_back(row);
      // The minus goes on the copy. The stored amount must stay positive, since Decide compares it
      // with the limit and pays it back.
      if (row.Type == "withdraw")  // what leaves the account has a minus
        rows.back().Amount = -row.Amount;
    }
  // Turned before the pages are cut, so that the first page has the newest payments.
  std::ranges::reverse(rows);
  return PageOf<PageDtoUserWalletHistoryRow>(rows, page, size);
}
}  // namespace Quarnel::Api::StandIn
