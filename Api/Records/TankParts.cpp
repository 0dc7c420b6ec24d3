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

RECORD_RULES(TankStats)
RECORD_RULES(TankPart)
RECORD_RULES(TankEffect)
RECORD_RULES(TankEffectInfo)
RECORD_RULES(TankImage)
RECORD_RULES(TankModel)
RECORD_RULES(TankStar)
RECORD_RULES(TankStarProduct)
RECORD_RULES(TankLevelUpCostDto)
RECORD_RULES(TankDistributePointsDto)
RECORD_RULES(BuyTankStarRequestDto)
RECORD_RULES(TankTemplateDto)
RECORD_RULES(PageDtoTankStarProduct)
}  // namespace Quarnel::Api
