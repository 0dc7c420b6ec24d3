#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Ai.Core/AITaskStack.h"
#include "GameServer.Records/PlayerData.h"

namespace Quarnel::GameServer {
// Makes a bot of the tank on whose object it stands.
class TankAIManager : public eng::Component {
  DESCRIBED(TankAIManager)
 public:
  void InitAI(const std::optional<TankAIConfig>& config);  // the settings leave the usual behaviour as it is
  void PushActiveTask(AITaskPtr task) { _taskStack.PushActiveTask(std::move(task)); }
  const AITaskStack& TaskStack() const { return _taskStack; }
  void UpdateAI();  // by the TankAISystem

 protected:
  void becameActive() override;
  void becameInactive() override;

 private:
  AITaskStack _taskStack;
};
}  // namespace Quarnel::GameServer
