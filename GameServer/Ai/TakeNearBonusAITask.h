#pragma once
#include "GameServer.Ai.Core/AITaskStack.h"
#include "GameServer/Ai/MoveAtPathAITask.h"

namespace Quarnel::GameServer {
class NetworkBonusContainer;

// Drives to a bonus that lies straight ahead or aside.
class TakeNearBonusAITask final : public AITaskStack {
 public:
  explicit TakeNearBonusAITask(AITaskPtr defaultTask);
  bool IsCompleted() const override { return !IsActive(); }

 protected:
  void OnUpdate() override;

 private:
  void Check();
  std::optional<Point> FindBonus() const;  // the cell where the tank will take it
  bool IsWanted(const NetworkBonusContainer& container) const;
  std::optional<Point> WayTo(const NetworkBonusContainer& container, Direction way) const;
  const std::shared_ptr<MoveAtPathAITask> _moveAtPathAITask = std::make_shared<MoveAtPathAITask>();
  AITaskPtr _compositeTask;  // drives, and fires on the way
  Point _lastPoint;
  double _nextCheckTime = 0;
};
}  // namespace Quarnel::GameServer
