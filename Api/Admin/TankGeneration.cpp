#include "Api/Admin/TankGeneration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(DurabilityPenalty) {
  FIELD(Durability);
  FIELD(Penalty);
}
FIELDS(ProfitCalcArgsData) {
  FIELD(MaxAprPerYear);
  FIELD(MaxAprPerYearByScore, Required);
  FIELD(RatingScales, Required);
  FIELD(RatingProfitabilityRation);
  FIELD(MaxScore);
  FIELD(TotalGamesPerYear);
  FIELD(DurabilityLossScale);
  FIELD(MaxResilience);
  FIELD(ResilienceCoating);
  FIELD(DurabilityPenalty, Required);
}
FIELDS(GenerateTankBatchTask) {
  FIELD(Count);
  FIELD(Rarity);
  FIELD(IsAlpha);
}
FIELDS(GenerateTankRequest) {
  FIELD(BatchSize);
  FIELD(Test);
  FIELD(Tasks, Required);
}
FIELDS(GenerateTankResponse) {
  FIELD(Success, Required);
  FIELD(Message);
}
}  // namespace Quarnel::Api
