// Tanks as the backend stores them.
#pragma once
#include "Api/Admin/TankLevels.h"
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct TankEntity {
  RECORD(TankEntity);
  FIELD(Optional<std::int32_t>, Id);
  FIELD(Text, UniqueId, Required);
  FIELD(Optional<std::int32_t>, UserId);
  FIELD(Optional<std::int32_t>, EthAccountId);
  FIELD(DateTime, CreatedAt, Required);
  FIELD(DateTime, ModifiedAt, Required);
  FIELD(std::int32_t, Level);
  FIELD(std::int32_t, LevelAvailable);
  FIELD(std::int32_t, Rarity);
  FIELD(std::int32_t, ModelColor);
  FIELD(std::int32_t, ModelBody);
  FIELD(std::int32_t, ModelChassis);
  FIELD(std::int32_t, ModelTower);
  FIELD(std::int32_t, ModelBarrel);
  FIELD(std::int32_t, ModelBackground);
  FIELD(Text, Name, Required);
  FIELD(Text, ShortName, Required);
  FIELD(Text, Type, Required);
  FIELD(Text, Tier, Required);
  FIELD(std::int32_t, Exp);
  FIELD(std::int32_t, PrevLevelExp);
  FIELD(std::int32_t, NextLevelExp);
  FIELD(std::int32_t, Durability);
  FIELD(Text, Tags, Required);
  FIELD(Text, CountryCode, Required);
  FIELD(std::int32_t, PerkReplaceTryAvailable);
  FIELD(Text, ImageFull, Required);
  FIELD(Text, ImageTrimmed, Required);
  FIELD(Text, ImageHalf, Required);
  FIELD(Text, ImageSmall, Required);
  FIELD(Text, Ipfs, Required);
  FIELD(Optional<std::int32_t>, TokenId);
  FIELD(Optional<TankStats>, BaseStats, Required);
  FIELD(Optional<TankStats>, Stats, Required);
  FIELD(Optional<TankStats>, MaxBaseStats, Required);
  FIELD(Optional<TankStats>, LevelUpStats, Required);
  FIELD(Optional<TankStats>, MaxStats, Required);
  FIELD(List<TankPerkType>, Perks, Required);
  FIELD(List<Optional<TankEffectInfo>>, Effects, Required);
  FIELD(Optional<TankStats>, TagWeights, Required);
  FIELD(Optional<TankStatistic>, FmStats, Required);
  FIELD(Optional<TankStatistic>, RftStats, Required);
  FIELD(std::int32_t, Booster);
  FIELD(List<Optional<TankEffectInfo>>, BaseEffects, Required);
  FIELD(Optional<DateTime>, AcquiredAt);
  FIELD(Optional<std::int64_t>, _Version);
  FIELD(std::int32_t, LimitedExp);
  FIELD(std::int32_t, LimitedExpMax);
  FIELD(std::int32_t, NextPerk);
  FIELD(std::int32_t, PerkReplaceTryCount);
  FIELD(bool, IsAlpha);
  FIELD(std::int32_t, PointsFree);
  FIELD(std::int32_t, PointsUsed);
  FIELD(Optional<TankPart>, PartBody, Required);
  FIELD(Optional<TankPart>, PartChassis, Required);
  FIELD(Optional<TankPart>, PartTower, Required);
  FIELD(Optional<TankPart>, PartBarrel, Required);
  FIELD(Optional<TankStats>, LevelUpStatsPerPoint, Required);
  FIELD(std::int32_t, Fuel);
  FIELD(std::int32_t, FuelRestoreCount);
  FIELD(Decimal, RepairCostGold, Required);
  FIELD(Decimal, Deposit, Required);
  FIELD(List<Optional<TankStar>>, Stars, Required);
  FIELD(std::int32_t, Rating);
  FIELD(std::int32_t, Rank);
  FIELD(Decimal, NftDeposit, Required);
  FIELD(Decimal, NftSold, Required);
  FIELD(Decimal, NftRoyalty, Required);
  FIELD(Decimal, Efficiency, Required);
};

struct TankDepositEntity {
  RECORD(TankDepositEntity);
  FIELD(Optional<std::int64_t>, Id);
  FIELD(std::int32_t, TankId, Required);
  FIELD(Decimal, Change, Required);
  FIELD(Decimal, Deposit, Required);
  FIELD(Text, Cause, Required);
  FIELD(DateTime, CreatedAt, Required);
};

PAGE(PageDtoTankEntity, TankEntity);
PAGE(PageDtoTankDepositEntity, TankDepositEntity);
}  // namespace Quarnel::Api
