/*
 * Changes the player's balances, writes the payment history and makes the profile that others see.
 * A change of a balance that has a cause goes on through Write to WritePayment, which numbers the
 * row, dates it and gives it its ids. WritePayment needs only the account and a time, not a
 * Player.
 */
#include "Api/StandIn/Player.h"
#include <fmt/format.h>
#include <map>
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
UserProfileDto Player::AsOthersSee() const {
  UserProfileDto profile{.UniqueId = Id(),
                         .Nickname = account.User.Nickname,
                         .Online = true,
                         .AvatarUrl = "http://" + address + "/images/avatars/1.png",
                         .Email = account.User.Email,
                         .Tanks = static_cast<int>(account.Tanks.size()),
                         .MaxRating = account.User.Rating,
                         .GameStatus = UserGameStatusDto{.State = UserGameStateType::None},
                         .Statistics = TankStatisticDto()};
  for (const OwnedTank& tank : account.Tanks)
    *profile.Statistics = Sum(*profile.Statistics, Sum(tank.Free, tank.Staked));
  return profile;
}

void Player::Change(Decimal& balance, const Decimal& by, const char* unit, const char* cause) {
  // The balance is written only once it proves not to fall below zero. With 5 gold and a change of
  // -8 the refusal says that 3 gold are missing, and the 5 stay.
  const Decimal after = (balance + by).shortest();
  if (after < 0)
    throw Refusal{400, "no_enough_money:" + (-after).text() + " " + unit + " are missing"};
  balance = after;
  if (cause && by != 0)
    Write({.Type = cause, .Currency = unit, .Amount = by, .Status = "approved"});
}
std::string TransactionId(const Account& account, std::int64_t payment) {
  return fmt::format("0x{:08x}{:032x}", eng::textHash(*account.User.UniqueId), payment);
}
void WritePayment(Account& account, UserWalletHistoryRow row, Instant when) {
  const std::map<std::string, const char*> letters{{"game", "GM"}, {"withdraw", "WD"}, {"deposit", "DP"}};
  auto& all = account.Payments;
  constexpr std::size_t most = 5000;  // else somebody who searches and cancels all the time fills the disk
  // Room is made by dropping the first row that isn't pending. If all are pending, none goes and
  // the list grows beyond the limit.
  const auto old = std::ranges::find_if(all, [](const auto& each) { return each.Status != "pending"; });
  if (all.size() >= most && old != all.end())
    all.erase(old);
  // Counting the rows would give the same number again and again once the list is full, so the
  // last Id is raised instead.
  row.Id = all.empty() ? 1 : *all.back().Id + 1;
  row.CreatedAt = DateTime::utc(when);
  if (const auto known = letters.find(*row.Type); known != letters.end()) {
    const auto date = row.CreatedAt.parts();
    // Row 42 of type "game" gets GM, the day as eight digits and 000042, joined by hyphens. Other
    // types than the three above get no ExtId here.
    row.ExtId = fmt::format("{}-{}{:02}{:02}-{:06}", known->second, date.year, date.month, date.day, *row.Id);
  }
  row.TransactionType = row.Type;
  row.Network = row.Network.value_or("");
  if (row.Status == "approved" && !row.Network->empty())
    row.TxId = TransactionId(account, *row.Id);
  all.push_back(std::move(row));
}
}  // namespace Quarnel::Api::StandIn
