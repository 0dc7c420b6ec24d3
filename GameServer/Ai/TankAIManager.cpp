#include "GameServer/Ai/TankAIManager.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Ai/TankAiPresetRepository.h"

namespace Quarnel::GameServer {
CLASS(TankAIManager, eng::Component, "Quarnel.GameServer.Scripts.Tanks.Ai.TankBehavior.TankAIManager") {}
ASSET(TankAiPresetRepository, "Quarnel.GameServer.Scripts.Tanks.Ai.TankBehavior.TankAiPresetRepository") {
  c.field("names", &Self::names);
}
std::optional<TankAIConfig> TankAiPresetRepository::Random(const TankAiPresetRepository*) { return {}; }
void TankAIManager::InitAI(const std::optional<TankAIConfig>&) {}
}  // namespace Quarnel::GameServer
