// Presets for the behaviour of bots.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankAIConfigDto {
  RECORD;
  Optional<bool> CanShoot;
  Optional<bool> MoveToAggressor;
  Optional<std::int32_t> MaxTargetLockTimeSeconds;
  Optional<bool> RotateToEnemy;
};

struct BotAIPreset {
  RECORD;
  Text Name;
  Text ShortName;
  Optional<std::int32_t> Weight;
  Optional<TankAIConfigDto> Data;
};

struct BotConfiguration {
  RECORD;
  List<Text> Images;
  Optional<bool> UsePresets;
  List<Optional<BotAIPreset>> AiPresets;
};
}  // namespace Quarnel::Api
