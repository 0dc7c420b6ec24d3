/*
 * Tells which members of the saved records go to and from JSON, and judges whether a game that has
 * been read is plausible. Check looks first at the rules of single members, then turns each
 * account back into JSON and walks through all its numbers, so that a new count is covered without
 * a line of its own. It reports by throwing, and SaveFile::Load then sets the file aside. Sum adds
 * up the statistics of battles.
 */
#include "Api/StandIn/SavedGame.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api::StandIn {
FIELDS(OwnedTank) {
  FIELD(Id);
  FIELD(Design);
  FIELD(LevelUps);
  FIELD(Exp);
  FIELD(ExpToday);
  FIELD(Wear);
  FIELD(FuelUsed);
  FIELD(Refuels);
  FIELD(Points);
  FIELD(Stars);
  FIELD(Perk);
  FIELD(PerkBought);
  FIELD(Booster);
  FIELD(Rating);
  FIELD(Free);
  FIELD(Staked);
}
FIELDS(Relationship) {
  FIELD(Id);
  FIELD(Type);
  FIELD(Since);
}
FIELDS(Account) {
  FIELD(TokenKey, Secret);
  FIELD(SignIns, Secret);
  FIELD(Password, Secret);
  FIELD(BannedFor);
  FIELD(Since);
  FIELD(User);
  FIELD(Tanks);
  FIELD(Refuelled);
  FIELD(Bought);
  FIELD(Wallets);
  FIELD(Payments);
  FIELD(NewTerms);
  FIELD(Relationships);
  FIELD(Notifications);
  FIELD(LastNotification);
  FIELD(Visits);
  FIELD(Searches);
  FIELD(LastMap);
  FIELD(Stake);
}
FIELDS(SavedGame) {
  // This and Accounts are the members that a file can't do without; the others may be missing from
  // an older one.
  FIELD(Version, Required);
  FIELD(Time);
  FIELD(Clock);
  FIELD(Accounts, Required);
}

// None is below zero, or so large that it couldn't grow.
static void CheckCounts(const eng::JsonValue& part, const eng::JsonValue& whole) {
  // A 32-bit count ends above 2e9, so one that passes can still grow some twentyfold. Both 0 and
  // 1e8 themselves pass.
  constexpr double most = 1e8;
  const auto number = part.number<double>();
  if (number && (*number < 0 || *number > most))
    throw eng::JsonError(whole.pathTo(part) + ": this can't be");
  // Goes down into lists and objects at any depth; whole is handed on unchanged, for the path in
  // the message.
  if (const auto* items = part.getIf<eng::JsonArray>())
    for (const eng::JsonValue& item : *items)
      CheckCounts(item, whole);
  if (const auto* members = part.getIf<eng::JsonObject>())
    for (const eng::JsonMember& member : *members)
      CheckCounts(member.value, whole);
}
static void Need(bool holds, const char* what) {
  if (!holds)
    throw eng::JsonError(what);
}
void Check(const SavedGame& game) {
  // A copy, since parts of it are emptied below; the game itself stays as it was read.
  for (Account account : game.Accounts) {
    Need(!account.User.UniqueId.value_or("").empty(), "an account has no id");
    Need(account.User.LoginMethods.has_value(), "an account has no login methods");
    // Has to come before the money is set to 0 further down, as do the checks of the payments
    // before they are cleared.
    Need(account.User.Gold >= 0 && account.User.Usd >= 0 && account.Stake >= 0, "an account has less than no money");
    for (const UserWalletHistoryRow& row : account.Payments)
      Need(row.Id && row.Type && row.CreatedAt.instant(), "a payment has no id, type or date");
    // Only the upper ends: a wear or perk below zero is found by CheckCounts.
    for (const OwnedTank& tank : account.Tanks)
      Need(tank.Wear <= 100 && tank.Perk <= static_cast<int>(TankPerkType::AllStat), "a tank's wear or perk can't be");
    account.User.Gold = account.User.Usd = 0;  // of which nobody can have too much
    account.Payments.clear();
    account.Notifications.clear();
    const auto counts = eng::JsonValue::parse(ToJson(account, JsonMode::Default));
    CheckCounts(counts, counts);
  }
}

// A count that is added to the record must be added here too, or each sum would set it back to its
// default.
TankStatisticDto Sum(const TankStatisticDto& a, const TankStatisticDto& b) {
  return {.Battles = a.Battles + b.Battles,
          .Win = a.Win + b.Win,
          .Lose = a.Lose + b.Lose,
          .DamageProduced = a.DamageProduced + b.DamageProduced,
          .Kill = a.Kill + b.Kill,
          .Death = a.Death + b.Death,
          .Bonus = a.Bonus + b.Bonus,
          .DamageReceived = a.DamageReceived + b.DamageReceived};
}
}  // namespace Quarnel::Api::StandIn
