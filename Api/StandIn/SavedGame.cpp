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
  FIELD(Version, Required);
  FIELD(Time);
  FIELD(Accounts, Required);
}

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
