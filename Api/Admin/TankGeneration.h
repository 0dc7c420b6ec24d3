// Making tanks, and what they may earn.
#pragma once
#include "Api/Records/StaticData.h"

namespace Quarnel::Api {
struct DurabilityPenalty {
  RECORD(DurabilityPenalty);
  FIELD(std::int32_t, Durability);
  FIELD(float, Penalty);
};

struct ProfitCalcArgsData {
  RECORD(ProfitCalcArgsData);
  FIELD(float, MaxAprPerYear);
  FIELD(List<float>, MaxAprPerYearByScore, Required);
  FIELD(List<Optional<RatingScalePair>>, RatingScales, Required);
  FIELD(float, RatingProfitabilityRation);
  FIELD(std::int32_t, MaxScore);
  FIELD(std::int32_t, TotalGamesPerYear);
  FIELD(float, DurabilityLossScale);
  FIELD(float, MaxResilience);
  FIELD(float, ResilienceCoating);
  FIELD(List<Optional<Api::DurabilityPenalty>>, DurabilityPenalty, Required);
};

struct GenerateTankBatchTask {
  RECORD(GenerateTankBatchTask);
  FIELD_DEFAULT(std::int32_t, Count, 1);
  FIELD(Optional<std::int32_t>, Rarity);
  FIELD_DEFAULT(bool, IsAlpha, true);
};

struct GenerateTankRequest {
  RECORD(GenerateTankRequest);
  FIELD_DEFAULT(Optional<std::int32_t>, BatchSize, 5);
  FIELD(Optional<bool>, Test);
  FIELD(List<Optional<GenerateTankBatchTask>>, Tasks, Required);
};

struct GenerateTankResponse {
  RECORD(GenerateTankResponse);
  FIELD(bool, Success, Required);
  FIELD(Text, Message);
};
}  // namespace Quarnel::Api
