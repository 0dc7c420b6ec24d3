/*
 * Follows the tank's count while active: 16 pushes the task, 15 stops it if it is on top.
 */
#include "GameServer.Ai.Core/FullOverlappedTaskStack.h"

namespace Quarnel::GameServer {
static constexpr int kCellsOfTank = 4 * 4;

void FullOverlappedTaskStack::OnStart() {
  AITaskStack::OnStart();
  _onStop.on(_overlappedCount(tank()), [this](int count) { OverlappedCountChanged(count); });
}
void FullOverlappedTaskStack::OnStop() {
  AITaskStack::OnStop();
  _onStop.clear();
}
void FullOverlappedTaskStack::OverlappedCountChanged(int count) {
  // An unset task equals the top of an empty stack, hence the null test before Stop.
  const bool isTop = ActiveTask() == OnOverlapTask;
  if (count == kCellsOfTank && !isTop)
    PushActiveTask(OnOverlapTask);
  else if (count != kCellsOfTank && isTop && OnOverlapTask)
    OnOverlapTask->Stop();
}
}  // namespace Quarnel::GameServer
