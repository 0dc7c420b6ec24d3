// Presets for the behaviour of bots.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankAIConfigDto {
  RECORD(TankAIConfigDto);
  FIELD(Optional<bool>, CanShoot);
  FIELD(Optional<bool>, MoveToAggressor);
  FIELD(Optional<std::int32_t>, MaxTargetLockTimeSeconds);
  FIELD(Optional<bool>, RotateToEnemy);
};

struct BotAIPreset {
  RECORD(BotAIPreset);
  FIELD(Text, Name);
  FIELD(Text, ShortName);
  FIELD(Optional<std::int32_t>, Weight);
  FIELD(Optional<TankAIConfigDto>, Data, Required);
};

struct BotConfiguration {
  RECORD(BotConfiguration);
  FIELD(List<Text>, Images, Required);
  FIELD(Optional<bool>, UsePresets);
  FIELD(List<Optional<BotAIPreset>>, AiPresets);
};
}  // namespace Quarnel::Api
