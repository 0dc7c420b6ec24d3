#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Records/PlayerData.h"

namespace Quarnel::GameServer {
// Drives the tank on whose object it stands.
class TankAIManager : public eng::Component {
  DESCRIBED(TankAIManager)
 public:
  void InitAI(const std::optional<TankAIConfig>& config);
};
}  // namespace Quarnel::GameServer
