#pragma once
#include "GameServer.Ai.Core/AITaskStack.h"
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
class NetworkRoomObject;
class SideStepAITask;

// Steps out of a line of fire: before a bullet that comes close, and before a gun while the own one is loading. Without
// that, two tanks face to face would shoot each other's bullets for ever.
class DodgeTaskStack final : public AITaskStack {
 public:
  explicit DodgeTaskStack(AITaskPtr defaultTask);

 protected:
  void OnUpdate() override;

 private:
  const NetworkRoomObject* FindDanger(Direction from) const;
  bool StepAside(Direction from, Point danger);
  const std::shared_ptr<SideStepAITask> _sideStep;
  double _nextCheckTime = 0;
};
}  // namespace Quarnel::GameServer
