#pragma once
#include "GameServer.Ai.Core/AITaskStack.h"
#include "GameServer/Ai/DrivingTasks.h"

namespace Quarnel::GameServer {
// Turns around and fires at a bullet that comes from behind.
class AntiBulletAITask final : public AITaskStack {
 public:
  explicit AntiBulletAITask(AITaskPtr defaultTask);
  int Distance = 32;  // cells

 protected:
  void OnUpdate() override;

 private:
  void Check();
  const std::shared_ptr<RotateAtAITask> _rotateAtTask = std::make_shared<RotateAtAITask>();
  AITaskPtr _antiBulletTask;
  double _nextCheckTime = 0;
};
}  // namespace Quarnel::GameServer
