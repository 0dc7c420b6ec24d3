#include "Api/Admin/BotConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(TankAIConfigDto) {
  FIELD(CanShoot);
  FIELD(MoveToAggressor);
  FIELD(MaxTargetLockTimeSeconds);
  FIELD(RotateToEnemy);
}
FIELDS(BotAIPreset) {
  FIELD(Name);
  FIELD(ShortName);
  FIELD(Weight);
  FIELD(Data, Required);
}
FIELDS(BotConfiguration) {
  FIELD(Images, Required);
  FIELD(UsePresets);
  FIELD(AiPresets);
}
}  // namespace Quarnel::Api
