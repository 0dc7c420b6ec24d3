// The states of the simple bot.
#pragma once
#include "Ui.Sandbox/Autopilot/PathFinder.h"
#include "Ui.Sandbox/Autopilot/TankAI.h"

namespace Quarnel::GameServer {
class RandomMoveAIState final : public AIState {  // wanders, and turns or drives to an enemy that is in line
 public:
  void Update() override;

 private:
  bool TurnToEnemy();
};

class TargetMoveAIState final : public AIState {  // hunts the target
 public:
  void Update() override;
};

class TankMoveToObjectAiState final : public AIState {  // drives to the nearest tank, around walls; tools may set it
 public:
  void Update() override;

 private:
  void FollowPath();
  void FindNearestTank();
  void FindPath();
  eng::Ref<NetworkTank> _tankTarget;
  std::unique_ptr<TileGridData> _tileGridData;
  PathFinder::Path _currentPath;  // empty: it needs one
  std::size_t _indexToPath = 0;
};
}  // namespace Quarnel::GameServer
