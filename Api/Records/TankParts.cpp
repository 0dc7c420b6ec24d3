#include "Api/Records/TankParts.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
TankStats operator+(const TankStats& a, const TankStats& b) {
  TankStats sum;
  for (const auto stat : {&TankStats::Speed, &TankStats::Armor, &TankStats::Ricochet, &TankStats::ShootSpeed,
                          &TankStats::Damage, &TankStats::Luck, &TankStats::TimeBonus, &TankStats::Resilience})
    sum.*stat = static_cast<std::int32_t>(std::int64_t{a.*stat} + b.*stat);  // wraps
  return sum;
}

FIELDS(TankStats) {
  FIELD(Speed);
  FIELD(Armor);
  FIELD(Ricochet);
  FIELD(ShootSpeed);
  FIELD(Damage);
  FIELD(Luck);
  FIELD(TimeBonus);
  FIELD(Resilience);
}
FIELDS(TankPart) {
  FIELD(PointsUsed);
  FIELD(StatsPerPoint, Required);
}
FIELDS(TankEffect) {
  FIELD(Speed);
  FIELD(Armor);
  FIELD(Ricochet);
  FIELD(ShootSpeed);
  FIELD(Damage);
  FIELD(Luck);
  FIELD(TimeBonus);
  FIELD(MaxSpeed);
  FIELD(MaxArmor);
  FIELD(MaxRicochet);
  FIELD(MaxShootSpeed);
  FIELD(MaxDamage);
  FIELD(MaxLuck);
  FIELD(MaxTimeBonus);
  FIELD(Resilience);
}
FIELDS(TankEffectInfo) {
  FIELD(Source, Required);
  FIELD(Effect, Required);
}
FIELDS(TankImage) {
  FIELD(Full, Required);
  FIELD(Trimmed, Required);
  FIELD(Half, Required);
  FIELD(Small, Required);
}
FIELDS(TankModel) {
  FIELD(Body);
  FIELD(Chassis);
  FIELD(Tower);
  FIELD(Barrel);
  FIELD(Color);
  FIELD(Background);
}
FIELDS(TankStar) {
  FIELD(Level);
  FIELD(Gold, Required);
}
FIELDS(TankStarProduct) {
  FIELD(Level);
  FIELD(Gold, Required);
  FIELD(MinTankLevel);
}
FIELDS(TankLevelUpCostDto) {
  FIELD(Level, Required);
  FIELD(Gold, Required);
  FIELD(Points, Required);
  FIELD(Deposit);
  FIELD(Efficiency);
}
FIELDS(TankDistributePointsDto) {
  FIELD(Body);
  FIELD(Chassis);
  FIELD(Tower);
  FIELD(Barrel);
}
FIELDS(BuyTankStarRequestDto) {
  FIELD(Slot, Required);
  FIELD(Level, Required);
}
FIELDS(TankTemplateDto) {
  FIELD(UniqueId);
  FIELD(Perks);
  FIELD(ImageUrl);
  FIELD(Stats, Required);
  FIELD(Booster);
  FIELD(Level);
}
PAGE_FIELDS(PageDtoTankStarProduct)
}  // namespace Quarnel::Api
