/*
 * Lists the members of a player's match result for JSON, copying, comparing and printing; the
 * amounts of money must be present when it is read.
 */
#include "Api/Records/MatchResult.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(MatchPlayerResult) {
  FIELD(Exp);
  FIELD(LimitedExp);
  FIELD(DurabilityLoss);
  FIELD(RepairCost, Required);
  FIELD(Rating);
  FIELD(Destroyed);
  FIELD(ForceQuit);
  FIELD(Position);
  FIELD(DamageProduced);
  FIELD(Kills);
  FIELD(Deaths);
  FIELD(KillingSupport);
  FIELD(CollectedBonuses);
  FIELD(DamageReceived);
  FIELD(DoubleExp);
  FIELD(Gold, Required);
  FIELD(Fuel);
  FIELD(Connections);
}
}  // namespace Quarnel::Api
