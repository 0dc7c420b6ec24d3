// Tanks as the backend stores them: much like what players get (TankDto), but a schema of its own.
#pragma once
#include "Api/Admin/TankLevels.h"
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct TankEntity {
  RECORD;
  Optional<std::int32_t> Id;
  Text UniqueId;
  Optional<std::int32_t> UserId;
  Optional<std::int32_t> EthAccountId;
  DateTime CreatedAt;
  DateTime ModifiedAt;
  std::int32_t Level = 0;
  std::int32_t LevelAvailable = 0;
  std::int32_t Rarity = 0;
  std::int32_t ModelColor = 0;
  std::int32_t ModelBody = 0;
  std::int32_t ModelChassis = 0;
  std::int32_t ModelTower = 0;
  std::int32_t ModelBarrel = 0;
  std::int32_t ModelBackground = 0;
  Text Name;
  Text ShortName;
  Text Type;
  Text Tier;
  std::int32_t Exp = 0;
  std::int32_t PrevLevelExp = 0;
  std::int32_t NextLevelExp = 0;
  std::int32_t Durability = 0;
  Text Tags;
  Text CountryCode;
  std::int32_t PerkReplaceTryAvailable = 0;
  Text ImageFull;
  Text ImageTrimmed;
  Text ImageHalf;
  Text ImageSmall;
  Text Ipfs;
  Optional<std::int32_t> TokenId;
  Optional<TankStats> BaseStats;
  Optional<TankStats> Stats;
  Optional<TankStats> MaxBaseStats;
  Optional<TankStats> LevelUpStats;
  Optional<TankStats> MaxStats;
  List<TankPerkType> Perks;
  List<Optional<TankEffectInfo>> Effects;
  Optional<TankStats> TagWeights;
  Optional<TankStatistic> FmStats;
  Optional<TankStatistic> RftStats;
  std::int32_t Booster = 0;
  List<Optional<TankEffectInfo>> BaseEffects;
  Optional<DateTime> AcquiredAt;
  Optional<std::int64_t> _Version;
  std::int32_t LimitedExp = 0;
  std::int32_t LimitedExpMax = 0;
  std::int32_t NextPerk = 0;
  std::int32_t PerkReplaceTryCount = 0;
  bool IsAlpha = false;
  std::int32_t PointsFree = 0;
  std::int32_t PointsUsed = 0;
  Optional<TankPart> PartBody;
  Optional<TankPart> PartChassis;
  Optional<TankPart> PartTower;
  Optional<TankPart> PartBarrel;
  Optional<TankStats> LevelUpStatsPerPoint;
  std::int32_t Fuel = 0;
  std::int32_t FuelRestoreCount = 0;
  Decimal RepairCostGold;
  Decimal Deposit;
  List<Optional<TankStar>> Stars;
  std::int32_t Rating = 0;
  std::int32_t Rank = 0;
  Decimal NftDeposit;
  Decimal NftSold;
  Decimal NftRoyalty;
  Decimal Efficiency;
};

struct TankDepositEntity {
  RECORD;
  Optional<std::int64_t> Id;
  std::int32_t TankId = 0;
  Decimal Change;
  Decimal Deposit;
  Text Cause;
  DateTime CreatedAt;
};

PAGE(PageDtoTankEntity, TankEntity);
PAGE(PageDtoTankDepositEntity, TankDepositEntity);
}  // namespace Quarnel::Api
