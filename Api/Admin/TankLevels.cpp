#include "Api/Admin/TankLevels.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
TANK_STATISTIC_FIELDS(TankStatistic)
TANK_STATISTIC_FIELDS(TankStatisticPatchRequest)
FIELDS(TankStatsPatchRequest) {
  FIELD(Speed);
  FIELD(Armor);
  FIELD(Ricochet);
  FIELD(ShootSpeed);
  FIELD(Damage);
  FIELD(Luck);
  FIELD(TimeBonus);
}
FIELDS(TankStatsTemplate) {
  FIELD(MintingBaseStats, Required);
  FIELD(MintingMaxStats, Required);
  FIELD(MaxStats, Required);
  FIELD(DefaultStatWeights, Required);
  FIELD(TagsAdditions, Required);
  FIELD(MintingStatsRate, Required);
  FIELD(LevelUpStatsRate, Required);
  FIELD(MintingPoints);
}
FIELDS(TankLevelRow) {
  FIELD(Level, Required);
  FIELD(Exp, Required);
  FIELD(GoldPriceByRarity, Required);
  FIELD(DepositByRarity, Required);
  FIELD(Points, Required);
}
FIELDS(TankLevelUpResponseDto) { FIELD(Values, Required); }
FIELDS(LevelExpDto) {
  FIELD(Level, Required);
  FIELD(Exp, Required);
}
FIELDS(LevelStatsDto) {
  FIELD(Level, Required);
  FIELD(Stats, Required);
}
}  // namespace Quarnel::Api
