/*
 * Carries what one player got out of a match, as found in MatchmakingStateDto::Result.
 */
#pragma once
#include "Api/Records/StaticData.h"

namespace Quarnel::Api {
// MatchResult.cpp lists these members again in the same order; one that is added or moved here
// must be added or moved there.
struct MatchPlayerResult {
  RECORD;
  std::int32_t Exp = 0;
  bool LimitedExp = false;
  std::int32_t DurabilityLoss = 0;
  Decimal RepairCost;
  std::int32_t Rating = 0;
  bool Destroyed = false;
  bool ForceQuit = false;
  std::int32_t Position = 0;
  std::int32_t DamageProduced = 0;
  std::int32_t Kills = 0;
  std::int32_t Deaths = 0;
  std::int32_t KillingSupport = 0;
  std::int32_t CollectedBonuses = 0;
  std::int32_t DamageReceived = 0;
  bool DoubleExp = false;
  Decimal Gold;
  std::int32_t Fuel = 0;
  List<Optional<ClientConnectionInfoDto>> Connections;
};
}  // namespace Quarnel::Api
