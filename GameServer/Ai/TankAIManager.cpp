#include "GameServer/Ai/TankAIManager.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Ai/TankAIPresets.h"
#include "GameServer/Ai/TankAISystem.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
CLASS(TankAIManager, eng::Component) {}

void TankAIManager::InitAI(const std::optional<TankAIConfig>&) { PushActiveTask(TankAIPresets::Default()); }
void TankAIManager::becameActive() {
  _taskStack.Init(eng::Ref(get<NetworkTank>()));
  _taskStack.Start();
  TankAISystem::Instance().Register(*this);
}
void TankAIManager::becameInactive() {
  _taskStack.Stop();
  TankAISystem::Instance().UnRegister(*this);
}
void TankAIManager::UpdateAI() {
  const NetworkTankStatus& status = _taskStack.tank()->TankStatus();
  if (!status.isDead() && status.IsCanMove())
    _taskStack.Update();
}
}  // namespace Quarnel::GameServer
