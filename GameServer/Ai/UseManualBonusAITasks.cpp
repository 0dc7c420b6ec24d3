#include "GameServer/Ai/UseManualBonusAITasks.h"
#include "Common/MathUtils.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Bonuses/ManualBonuses.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
void AbstractUseManualBonusAITask::OnStart() {
  tank()->TankBonuses().BonusDict.each(
      _onStop,
      [this](std::uint32_t id, const eng::Ref<NetworkTankBonus>& bonus) {
        if (bonus && bonus->BonusType() == BonusType())
          _bonusTasksByNetId[id] = UseBonusAsync(bonus);
      },
      [this](std::uint32_t id, const eng::Ref<NetworkTankBonus>&) { _bonusTasksByNetId.erase(id); });
}
void AbstractUseManualBonusAITask::OnStop() {
  _onStop.clear();
  _bonusTasksByNetId.clear();
}

// A bonus is used a frame later at the earliest: the tank is still about to take it.
eng::Task<> JumpUseBonusAITask::UseBonusAsync(eng::Ref<NetworkTankBonus> bonus) {
  const int distance = dynamic_cast<NetworkJumpTankBonus&>(*bonus).JumpDistance();
  for (co_await eng::nextFrame(); bonus && bonus->Started(); co_await eng::nextFrame())
    if (NeedJump(distance))
      tank()->TankBonuses().UseBonus(bonus->SlotIndex());
}
bool JumpUseBonusAITask::NeedJump(int distance) const {
  const NetworkTankMoving& moving = tank()->TankMoving();
  const TankAIUtils::FoundObjects objects;
  TankAIUtils::GetObjectsForDirectMoveNonAlloc(*tank(), moving.ViewDirection(), distance, *objects);
  const RectInt landing = tank()->GetVolumeAtPoint(moving.GetJumpPoint(distance));
  return std::ranges::any_of(objects, [&](NetworkRoomObject* object) {
    const auto* bullet = dynamic_cast<NetworkBullet*>(object);
    return bullet && NetworkBullet::CanHitTank(bullet->TankOwner(), *tank()) &&
           MapUtils::Opposite(bullet->ViewDirection()) == moving.ViewDirection() &&
           !Common::MathUtils::Contains(landing, bullet->Volume());
  });
}

eng::Task<> AirStrikeUseBonusAITask::UseBonusAsync(eng::Ref<NetworkTankBonus> bonus) {
  for (co_await eng::delay(3); bonus && bonus->Started(); co_await eng::nextFrame())
    tank()->TankBonuses().UseBonus(bonus->SlotIndex());
}
}  // namespace Quarnel::GameServer
