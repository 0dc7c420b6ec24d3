#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"
#include "Api/Records/TankStatistics.h"

namespace Quarnel::Api {
struct TankDto {
  RECORD(TankDto);
  FIELD(Text, UniqueId, Required);
  FIELD(std::int32_t, Rarity);
  FIELD(Text, Name, Required);
  FIELD(Text, ShortName, Required);
  FIELD(std::int32_t, Level);
  FIELD(std::int32_t, LevelAvailable);
  FIELD(std::int32_t, Exp);
  FIELD(std::int32_t, PrevLevelExp);
  FIELD(std::int32_t, NextLevelExp);
  FIELD(std::int32_t, Durability);
  FIELD(Text, Tags, Required);
  FIELD(Text, Country, Required);
  FIELD(Optional<TankImage>, Image);
  FIELD(std::int32_t, BonusAttempts);
  FIELD(Optional<TankModel>, Model);
  FIELD(Optional<TankStats>, BaseStats);
  FIELD(Optional<TankStats>, LevelUpStats);
  FIELD(Optional<TankStats>, Stats);
  FIELD(Optional<TankStats>, MaxBaseStats);
  FIELD(Optional<TankStats>, MaxStats);
  FIELD(List<TankPerkType>, Perks, Required);
  FIELD(List<Optional<TankEffectInfo>>, Effects, Required);
  FIELD(List<Optional<TankEffectInfo>>, BaseEffects, Required);
  FIELD(Optional<TankStats>, TagWeights);
  FIELD(Optional<TankStatisticDto>, FmStats);
  FIELD(Optional<TankStatisticDto>, RftStats);
  FIELD(Optional<TankStatisticDto>, FmFreeStats);
  FIELD(Optional<BoosterType>, Booster);
  FIELD(std::int32_t, ExpGainedPerDay);
  FIELD(std::int32_t, MaxExpPerDay);
  FIELD(Optional<DateTime>, AcquiredAt);
  FIELD(Optional<TankPerkType>, NextPerk);
  FIELD(Decimal, PerkCost, Required);
  FIELD(std::int32_t, PointsFree);
  FIELD(std::int32_t, PointsUsed);
  FIELD(Optional<TankPart>, PartBody);
  FIELD(Optional<TankPart>, PartChassis);
  FIELD(Optional<TankPart>, PartTower);
  FIELD(Optional<TankPart>, PartBarrel);
  FIELD(Decimal, RepairCostGold, Required);
  FIELD(std::int32_t, Fuel);
  FIELD(std::int32_t, FuelMax);
  FIELD(std::int32_t, FuelRestoreCount);
  FIELD(std::int32_t, FuelRestoreLimit);
  FIELD(Optional<Decimal>, FuelRestoreCost);
  FIELD(Decimal, Deposit, Required);
  FIELD(List<Optional<TankStar>>, Stars);
  FIELD(std::int32_t, Rating);
  FIELD(std::int32_t, Rank);
  FIELD(List<Optional<TankLevelUpCostDto>>, LevelUpCosts);
  FIELD(std::int32_t, Efficiency);
  FIELD(Decimal, Efficiency2, Required);
  FIELD(bool, IsVirtual);
  FIELD(bool, IsFree);
  FIELD(Optional<std::int64_t>, FuelResetDelaySeconds);

  Instant FuelResetDelayCountFrom = eng::now();
  Optional<eng::Ticks> FuelResetDelayActual() const;  // left until the fuel is reset; below zero after it
};

PAGE(PageDtoTankDto, TankDto);
}  // namespace Quarnel::Api
