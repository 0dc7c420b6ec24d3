#include "Api/Admin/StoredTank.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(TankEntity) {
  FIELD(Id);
  FIELD(UniqueId, Required);
  FIELD(UserId);
  FIELD(EthAccountId);
  FIELD(CreatedAt, Required);
  FIELD(ModifiedAt, Required);
  FIELD(Level);
  FIELD(LevelAvailable);
  FIELD(Rarity);
  FIELD(ModelColor);
  FIELD(ModelBody);
  FIELD(ModelChassis);
  FIELD(ModelTower);
  FIELD(ModelBarrel);
  FIELD(ModelBackground);
  FIELD(Name, Required);
  FIELD(ShortName, Required);
  FIELD(Type, Required);
  FIELD(Tier, Required);
  FIELD(Exp);
  FIELD(PrevLevelExp);
  FIELD(NextLevelExp);
  FIELD(Durability);
  FIELD(Tags, Required);
  FIELD(CountryCode, Required);
  FIELD(PerkReplaceTryAvailable);
  FIELD(ImageFull, Required);
  FIELD(ImageTrimmed, Required);
  FIELD(ImageHalf, Required);
  FIELD(ImageSmall, Required);
  FIELD(Ipfs, Required);
  FIELD(TokenId);
  FIELD(BaseStats, Required);
  FIELD(Stats, Required);
  FIELD(MaxBaseStats, Required);
  FIELD(LevelUpStats, Required);
  FIELD(MaxStats, Required);
  FIELD(Perks, Required);
  FIELD(Effects, Required);
  FIELD(TagWeights, Required);
  FIELD(FmStats, Required);
  FIELD(RftStats, Required);
  FIELD(Booster);
  FIELD(BaseEffects, Required);
  FIELD(AcquiredAt);
  FIELD(_Version);
  FIELD(LimitedExp);
  FIELD(LimitedExpMax);
  FIELD(NextPerk);
  FIELD(PerkReplaceTryCount);
  FIELD(IsAlpha);
  FIELD(PointsFree);
  FIELD(PointsUsed);
  FIELD(PartBody, Required);
  FIELD(PartChassis, Required);
  FIELD(PartTower, Required);
  FIELD(PartBarrel, Required);
  FIELD(LevelUpStatsPerPoint, Required);
  FIELD(Fuel);
  FIELD(FuelRestoreCount);
  FIELD(RepairCostGold, Required);
  FIELD(Deposit, Required);
  FIELD(Stars, Required);
  FIELD(Rating);
  FIELD(Rank);
  FIELD(NftDeposit, Required);
  FIELD(NftSold, Required);
  FIELD(NftRoyalty, Required);
  FIELD(Efficiency, Required);
}
FIELDS(TankDepositEntity) {
  FIELD(Id);
  FIELD(TankId, Required);
  FIELD(Change, Required);
  FIELD(Deposit, Required);
  FIELD(Cause, Required);
  FIELD(CreatedAt, Required);
}
PAGE_FIELDS(PageDtoTankEntity)
PAGE_FIELDS(PageDtoTankDepositEntity)
}  // namespace Quarnel::Api
