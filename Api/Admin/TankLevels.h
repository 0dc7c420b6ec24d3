// Statistics, limits of stats, and tables of levels.
#pragma once
#include "Api/Records/TankParts.h"
#include "Api/Records/TankStatistics.h"

namespace Quarnel::Api {
TANK_STATISTIC(TankStatistic, std::int32_t);
TANK_STATISTIC(TankStatisticPatchRequest, Optional<std::int32_t>);

struct TankStatsPatchRequest {
  RECORD;
  Optional<std::int32_t> Speed;
  Optional<std::int32_t> Armor;
  Optional<std::int32_t> Ricochet;
  Optional<std::int32_t> ShootSpeed;
  Optional<std::int32_t> Damage;
  Optional<std::int32_t> Luck;
  Optional<std::int32_t> TimeBonus;
};

struct TankStatsTemplate {
  RECORD;
  Optional<TankStats> MintingBaseStats;
  Optional<TankStats> MintingMaxStats;
  Optional<TankStats> MaxStats;
  Optional<TankStats> DefaultStatWeights;
  Optional<TankStats> TagsAdditions;
  Optional<TankStats> MintingStatsRate;
  Optional<TankStats> LevelUpStatsRate;
  std::int32_t MintingPoints = 0;
};

struct TankLevelRow {
  RECORD;
  std::int32_t Level = 0;
  std::int32_t Exp = 0;
  List<Decimal> GoldPriceByRarity;
  List<Decimal> DepositByRarity;
  std::int32_t Points = 0;
};

struct TankLevelUpResponseDto {
  RECORD;
  List<Optional<TankLevelUpCostDto>> Values;
};

struct LevelExpDto {
  RECORD;
  std::int32_t Level = 0;
  std::int32_t Exp = 0;
};

struct LevelStatsDto {
  RECORD;
  std::int32_t Level = 0;
  Optional<TankStats> Stats;
};
}  // namespace Quarnel::Api
