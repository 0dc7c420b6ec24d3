#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"
#include "Api/Records/TankStatistics.h"

namespace Quarnel::Api {
struct TankDto {
  RECORD;
  Text UniqueId;
  std::int32_t Rarity = 0;
  Text Name;
  Text ShortName;
  std::int32_t Level = 0;
  std::int32_t LevelAvailable = 0;
  std::int32_t Exp = 0;
  std::int32_t PrevLevelExp = 0;
  std::int32_t NextLevelExp = 0;
  std::int32_t Durability = 0;
  Text Tags;
  Text Country;
  Optional<TankImage> Image;
  std::int32_t BonusAttempts = 0;
  Optional<TankModel> Model;
  Optional<TankStats> BaseStats;
  Optional<TankStats> LevelUpStats;
  Optional<TankStats> Stats;
  Optional<TankStats> MaxBaseStats;
  Optional<TankStats> MaxStats;
  List<TankPerkType> Perks;
  List<Optional<TankEffectInfo>> Effects;
  List<Optional<TankEffectInfo>> BaseEffects;
  Optional<TankStats> TagWeights;
  Optional<TankStatisticDto> FmStats;
  Optional<TankStatisticDto> RftStats;
  Optional<TankStatisticDto> FmFreeStats;
  Optional<BoosterType> Booster;
  std::int32_t ExpGainedPerDay = 0;
  std::int32_t MaxExpPerDay = 0;
  Optional<DateTime> AcquiredAt;
  Optional<TankPerkType> NextPerk;
  Decimal PerkCost;
  std::int32_t PointsFree = 0;
  std::int32_t PointsUsed = 0;
  Optional<TankPart> PartBody;
  Optional<TankPart> PartChassis;
  Optional<TankPart> PartTower;
  Optional<TankPart> PartBarrel;
  Decimal RepairCostGold;
  std::int32_t Fuel = 0;
  std::int32_t FuelMax = 0;
  std::int32_t FuelRestoreCount = 0;
  std::int32_t FuelRestoreLimit = 0;
  Optional<Decimal> FuelRestoreCost;
  Decimal Deposit;
  List<Optional<TankStar>> Stars;
  std::int32_t Rating = 0;
  std::int32_t Rank = 0;
  List<Optional<TankLevelUpCostDto>> LevelUpCosts;
  std::int32_t Efficiency = 0;
  Decimal Efficiency2;
  bool IsVirtual = false;
  bool IsFree = false;
  Optional<std::int64_t> FuelResetDelaySeconds;

  Instant FuelResetDelayCountFrom = eng::now();
  Optional<eng::Ticks> FuelResetDelayActual() const;  // left until the fuel is reset; below zero after it
};

PAGE(PageDtoTankDto, TankDto);
}  // namespace Quarnel::Api
