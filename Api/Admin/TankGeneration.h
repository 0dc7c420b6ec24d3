// Making tanks, and what they may earn.
#pragma once
#include "Api/Records/StaticData.h"

namespace Quarnel::Api {
struct DurabilityPenalty {
  RECORD;
  std::int32_t Durability = 0;
  float Penalty = 0;
};

struct ProfitCalcArgsData {
  RECORD;
  float MaxAprPerYear = 0;
  List<float> MaxAprPerYearByScore;
  List<Optional<RatingScalePair>> RatingScales;
  float RatingProfitabilityRation = 0;
  std::int32_t MaxScore = 0;
  std::int32_t TotalGamesPerYear = 0;
  float DurabilityLossScale = 0;
  float MaxResilience = 0;
  float ResilienceCoating = 0;
  List<Optional<Api::DurabilityPenalty>> DurabilityPenalty;
};

struct GenerateTankBatchTask {
  RECORD;
  std::int32_t Count = 1;
  Optional<std::int32_t> Rarity;
  bool IsAlpha = true;
};

struct GenerateTankRequest {
  RECORD;
  Optional<std::int32_t> BatchSize = 5;
  Optional<bool> Test;
  List<Optional<GenerateTankBatchTask>> Tasks;
};

struct GenerateTankResponse {
  RECORD;
  bool Success = false;
  Text Message;
};
}  // namespace Quarnel::Api
