#include "GameServer/Ai/TankAiPresetRepository.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
ASSET(TankAiPresetRepository, "Quarnel.GameServer.Scripts.Tanks.Ai.TankBehavior.TankAiPresetRepository") {
  c.field("names", &Self::names);
}
std::optional<TankAIConfig> TankAiPresetRepository::Random(const TankAiPresetRepository*) { return {}; }
}  // namespace Quarnel::GameServer
