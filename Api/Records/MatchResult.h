#pragma once
#include "Api/Records/StaticData.h"

namespace Quarnel::Api {
struct MatchPlayerResult {
  RECORD(MatchPlayerResult);
  FIELD(std::int32_t, Exp);
  FIELD(bool, LimitedExp);
  FIELD(std::int32_t, DurabilityLoss);
  FIELD(Decimal, RepairCost, Required);
  FIELD(std::int32_t, Rating);
  FIELD(bool, Destroyed);
  FIELD(bool, ForceQuit);
  FIELD(std::int32_t, Position);
  FIELD(std::int32_t, DamageProduced);
  FIELD(std::int32_t, Kills);
  FIELD(std::int32_t, Deaths);
  FIELD(std::int32_t, KillingSupport);
  FIELD(std::int32_t, CollectedBonuses);
  FIELD(std::int32_t, DamageReceived);
  FIELD(bool, DoubleExp);
  FIELD(Decimal, Gold, Required);
  FIELD(std::int32_t, Fuel);
  FIELD(List<Optional<ClientConnectionInfoDto>>, Connections);
};
}  // namespace Quarnel::Api
