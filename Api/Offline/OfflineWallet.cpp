/*
 * Makes up wallet data by calculation, with nothing stored. Operations gives fixed terms; History
 * cuts a page out of an imaginary list and has GenerateUserWalletHistoryRow build each row from
 * its index alone, so the same index gives the same row throughout a day.
 */
#include "Api/Offline/OfflineWallet.h"
#include <fmt/format.h>
#include <algorithm>
#include <array>

namespace Quarnel::Api::OfflineWallet {
// The text must be a valid number, since the result of parse is used without a check.
static Decimal Number(const char* text) { return *Decimal::parse(text); }

WalletOperationsConfigs Operations() {
  const auto pair = [](int code, const char* name) { return CurrencyPair{.Code = code, .DisplayName = name}; };
  return {
      .Deposit = WalletOperationConfig{.Status = "active",
                                       .Data = WalletOperationData{.Min = 2, .Max = 800, .Commission = 0.15f, .Fee = 1},
                                       .Fingerprint = "d1"},
      .Withdrawal =
          WalletOperationConfig{.Status = "active",
                                .Data = WalletOperationData{.Min = 3, .Max = 900, .Commission = 0.12f, .Fee = 2},
                                .Fingerprint = "w1"},
      .Convert = {
          {WalletOperationConfig{
               .Status = "active",
               .CurrencyPair = pair(1, "gold/usd"),
               .Data = WalletOperationData{.Min = 1, .Max = 1000, .Commission = 0.1f, .Fee = 10, .ConvertRatio = 1.5f},
               .Fingerprint = "c1"},
           WalletOperationConfig{
               .Status = "inactive",
               .CurrencyPair = pair(2, "usd/gold"),
               .Data = WalletOperationData{.Min = 1, .Max = 10000, .Commission = 0.1f, .Fee = 8, .ConvertRatio = 0.75f},
               .Fingerprint = "c2"}}}};
}

// The index must not be negative: the amount is put together from its remainders as text. Row 7 is
// a withdrawal on "ethereum" in "USDT" of 7.002, "approved".
UserWalletHistoryRow GenerateUserWalletHistoryRow(std::int32_t ind) {
  // Ticks are ten-millionths of a second. The 64-bit type keeps the products below from
  // overflowing.
  constexpr std::int64_t minute = 60 * 10'000'000LL, day = 24 * 60 * minute;
  constexpr std::array currencies{"USDT", "USDC", "USDB"}, states{"pending", "approved", "rejected"};
  const auto number = static_cast<std::size_t>(ind);
  const bool deposit = ind % 2 == 0;
  DateTime at = DateTime::local(eng::now());
  // Taking off the remainder of a day leaves midnight, from which each row is one minute later:
  // row 90 is at 01:30, and row 999 at 16:39 is still today.
  at.ticks += ind * minute - at.ticks % day;
  // Evenness already decides the type, so network and currency go by half the index; otherwise
  // each type would be tied to one network.
  return {.Id = ind,
          .CreatedAt = at,
          .TransactionType = deposit ? "deposit" : "withdrawal",
          .Network = number / 2 % 2 == 0 ? "bsc" : "ethereum",
          .Currency = currencies[number / 2 % currencies.size()],
          .TxId = deposit ? Text() : "0x010203",
          .Amount = Number(fmt::format("{}.{:03}", ind % 10, ind % 5).c_str()),
          .Status = states[number % states.size()]};
}
PageDtoUserWalletHistoryRow History(const Text& type, std::int32_t page, std::int32_t size) {
  constexpr std::int64_t all = 1000;
  // A negative page or size counts as 0, and the product is formed in 64 bits.
  const std::int64_t start = std::int64_t{std::max(page, 0)} * std::max(size, 0);
  // An unknown type has to give 0 rows: the loop below runs until it has enough matches and would
  // find none.
  const bool known = !type || type == "deposit" || type == "withdrawal";
  // Page 3 of size 300 starts at 900 and gets the last 100. A start past the end gives 0, so the
  // narrowed index below isn't used then.
  const std::int64_t take = known ? std::clamp<std::int64_t>(all - start, 0, std::max(size, 0)) : 0;
  std::vector<Optional<UserWalletHistoryRow>> rows;
  for (auto ind = static_cast<std::int32_t>(start); std::ssize(rows) < take; ++ind)
    if (auto row = GenerateUserWalletHistoryRow(ind); !type || type == row.TransactionType)
      rows.emplace_back(std::move(row));
  return {.Content = rows, .TotalSize = all, .Size = static_cast<std::int32_t>(rows.size())};
}
}  // namespace Quarnel::Api::OfflineWallet
