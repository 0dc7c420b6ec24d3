#include "GameServer/Ai/FlagDutyTaskStack.h"
#include "GameServer/Modes/NetworkFlagCapturedBaseRoomObject.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
void FlagDutyTaskStack::OnUpdate() {
  const AITaskPtr duty = Duty();
  for (const AITaskPtr& other : {CarryTask, HoldTask})
    if (other != duty && other->IsActive())
      RemoveTask(other);
  if (duty && !duty->IsActive())
    PushActiveTask(duty);
  AITaskStack::OnUpdate();
}
AITaskPtr FlagDutyTaskStack::Duty() const {
  if (tank()->TankStatus().HasFlag())
    return CarryTask;
  return IsWinningFlag() ? HoldTask : nullptr;
}
bool FlagDutyTaskStack::IsWinningFlag() const {
  const NetworkRoom& room = *tank()->room();
  const auto isFoe = [this](const NetworkRoomObject& object) {
    const auto* other = dynamic_cast<const NetworkTank*>(&object);
    return other && NetworkBullet::CanHitTank(tank().get(), *other);
  };
  return room.AnyObject(tank()->Volume(), [&](const NetworkRoomObject& object) {
    return dynamic_cast<const NetworkFlagCapturedBaseRoomObject*>(&object) && !room.AnyObject(object.Volume(), isFoe);
  });
}
}  // namespace Quarnel::GameServer
