#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Records/PlayerData.h"

namespace Quarnel::GameServer {
// Named settings of bots. A bot without its own gets one of them.
class TankAiPresetRepository {
  DESCRIBED(TankAiPresetRepository)
 public:
  std::vector<std::string> names;
  static std::optional<TankAIConfig> Random(const TankAiPresetRepository* from);  // none: the usual settings
};
}  // namespace Quarnel::GameServer
