#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Records/PlayerData.h"

namespace Quarnel::GameServer {
// Settings for bots under a name, and a choice of them. Both are assets.
struct TankAiPreset : TankAIConfig {
  DESCRIBED(TankAiPreset)
  std::string name;
};
class TankAiPresetRepository {
  DESCRIBED(TankAiPresetRepository)
 public:
  std::vector<const TankAiPreset*> presets;
  static std::optional<TankAIConfig> Random(const TankAiPresetRepository* from);  // none when there is none
};
}  // namespace Quarnel::GameServer
