// Statistics, limits of stats, and tables of levels.
#pragma once
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct TankStatistic {
  RECORD(TankStatistic);
  FIELD(std::int32_t, Battles);
  FIELD(std::int32_t, Win);
  FIELD(std::int32_t, Lose);
  FIELD(std::int32_t, DamageProduced);
  FIELD(std::int32_t, Kill);
  FIELD(std::int32_t, Death);
  FIELD(std::int32_t, Bonus);
  FIELD(std::int32_t, DamageReceived);
};

struct TankStatisticPatchRequest {
  RECORD(TankStatisticPatchRequest);
  FIELD(Optional<std::int32_t>, Battles);
  FIELD(Optional<std::int32_t>, Win);
  FIELD(Optional<std::int32_t>, Lose);
  FIELD(Optional<std::int32_t>, DamageProduced);
  FIELD(Optional<std::int32_t>, Kill);
  FIELD(Optional<std::int32_t>, Death);
  FIELD(Optional<std::int32_t>, Bonus);
  FIELD(Optional<std::int32_t>, DamageReceived);
};

struct TankStatsPatchRequest {
  RECORD(TankStatsPatchRequest);
  FIELD(Optional<std::int32_t>, Speed);
  FIELD(Optional<std::int32_t>, Armor);
  FIELD(Optional<std::int32_t>, Ricochet);
  FIELD(Optional<std::int32_t>, ShootSpeed);
  FIELD(Optional<std::int32_t>, Damage);
  FIELD(Optional<std::int32_t>, Luck);
  FIELD(Optional<std::int32_t>, TimeBonus);
};

struct TankStatsTemplate {
  RECORD(TankStatsTemplate);
  FIELD(Optional<TankStats>, MintingBaseStats, Required);
  FIELD(Optional<TankStats>, MintingMaxStats, Required);
  FIELD(Optional<TankStats>, MaxStats, Required);
  FIELD(Optional<TankStats>, DefaultStatWeights, Required);
  FIELD(Optional<TankStats>, TagsAdditions, Required);
  FIELD(Optional<TankStats>, MintingStatsRate, Required);
  FIELD(Optional<TankStats>, LevelUpStatsRate, Required);
  FIELD(std::int32_t, MintingPoints);
};

struct TankLevelRow {
  RECORD(TankLevelRow);
  FIELD(std::int32_t, Level, Required);
  FIELD(std::int32_t, Exp, Required);
  FIELD(List<Decimal>, GoldPriceByRarity, Required);
  FIELD(List<Decimal>, DepositByRarity, Required);
  FIELD(std::int32_t, Points, Required);
};

struct TankLevelUpResponseDto {
  RECORD(TankLevelUpResponseDto);
  FIELD(List<Optional<TankLevelUpCostDto>>, Values, Required);
};

struct LevelExpDto {
  RECORD(LevelExpDto);
  FIELD(std::int32_t, Level, Required);
  FIELD(std::int32_t, Exp, Required);
};

struct LevelStatsDto {
  RECORD(LevelStatsDto);
  FIELD(std::int32_t, Level, Required);
  FIELD(Optional<TankStats>, Stats, Required);
};
}  // namespace Quarnel::Api
