#include "Api/Records/Tank.h"
#include <algorithm>
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
Optional<eng::Ticks> TankDto::FuelResetDelayActual() const {
  if (!FuelResetDelaySeconds)
    return std::nullopt;
  constexpr std::int64_t century = 100LL * 366 * 24 * 3600;  // whatever the backend sends must not overflow
  const std::chrono::seconds delay(std::clamp(*FuelResetDelaySeconds, -century, century));
  return FuelResetDelayCountFrom + delay - eng::now();
}

FIELDS(TankDto) {
  FIELD(UniqueId, Required);
  FIELD(Rarity);
  FIELD(Name, Required);
  FIELD(ShortName, Required);
  FIELD(Level);
  FIELD(LevelAvailable);
  FIELD(Exp);
  FIELD(PrevLevelExp);
  FIELD(NextLevelExp);
  FIELD(Durability);
  FIELD(Tags, Required);
  FIELD(Country, Required);
  FIELD(Image);
  FIELD(BonusAttempts);
  FIELD(Model);
  FIELD(BaseStats);
  FIELD(LevelUpStats);
  FIELD(Stats);
  FIELD(MaxBaseStats);
  FIELD(MaxStats);
  FIELD(Perks, Required);
  FIELD(Effects, Required);
  FIELD(BaseEffects, Required);
  FIELD(TagWeights);
  FIELD(FmStats);
  FIELD(RftStats);
  FIELD(FmFreeStats);
  FIELD(Booster);
  FIELD(ExpGainedPerDay);
  FIELD(MaxExpPerDay);
  FIELD(AcquiredAt);
  FIELD(NextPerk);
  FIELD(PerkCost, Required);
  FIELD(PointsFree);
  FIELD(PointsUsed);
  FIELD(PartBody);
  FIELD(PartChassis);
  FIELD(PartTower);
  FIELD(PartBarrel);
  FIELD(RepairCostGold, Required);
  FIELD(Fuel);
  FIELD(FuelMax);
  FIELD(FuelRestoreCount);
  FIELD(FuelRestoreLimit);
  FIELD(FuelRestoreCost);
  FIELD(Deposit, Required);
  FIELD(Stars);
  FIELD(Rating);
  FIELD(Rank);
  FIELD(LevelUpCosts);
  FIELD(Efficiency);
  FIELD(Efficiency2, Required);
  FIELD(IsVirtual);
  FIELD(IsFree);
  FIELD(FuelResetDelaySeconds);
  LOCAL_FIELD(FuelResetDelayCountFrom);
}
PAGE_FIELDS(PageDtoTankDto)
}  // namespace Quarnel::Api
