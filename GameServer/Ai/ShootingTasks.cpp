#include "GameServer/Ai/ShootingTasks.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer {
void TakeShotAITask::OnStart() {
  _onStop.on(tank()->TankShooting().onShot, [this](int count) { _actualShots += count; });
  _loop = DoAsync();
}
void TakeShotAITask::OnStop() {
  _onStop.clear();
  _loop.cancel();
}
eng::Task<> TakeShotAITask::DoAsync() {
  for (; _actualShots < Count; co_await eng::nextFrame())
    if (tank()->TankShooting().ReadyToFire())
      tank()->TankShooting().Fire();
}

void ShotByConditionAITask::OnUpdate() {
  NetworkTankShooting& gun = tank()->TankShooting();
  if (gun.ReadyToFire() && (!Condition || Condition->Test(*tank())))
    gun.Fire();
}
bool ShotByConditionAITask::IsCompleted() const { return !UnCompletable && Condition && !Condition->Test(*tank()); }
}  // namespace Quarnel::GameServer
