#pragma once
#include "GameServer/Ai/MoveAtPathAITask.h"
#include "GameServer/Ai/ShootingTasks.h"

namespace Quarnel::GameServer {
class NetworkRoomObject;

// Travels to the nearest goal that the match mode has for the tank: enemies, their bases, bonuses and flags; with a
// flag, home. Complete when there is no way, or when something in the way stays there.
class PathFindingAITask final : public AITask {
 public:
  PathFindingAITask();
  bool DestroyObstacles = false;  // shoot a way through walls where that is shorter
  int SearchLimitMillis = 50;
  bool IsCompleted() const override { return _hasGivenUp; }

  // Searches of at most two frames, 5 ms in each, for those who can wait. A path may end where the time was over; it is
  // empty when there is none.
  using Path = std::vector<Point>;
  struct PathToEnemy {
    Path path;
    eng::Ref<NetworkTank> enemy;  // none: the path reaches nobody
  };
  static eng::Task<Path> TryFindPathToPointNonAllocAsync(eng::Ref<NetworkTank> tank, Point targetPoint,
                                                         bool destroyObstacles);
  static eng::Task<PathToEnemy> TryFindNearEnemyNonAllocAsync(eng::Ref<NetworkTank> tank, bool destroyObstacles);

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  eng::Task<> UpdateAsync();
  void RebuildPath();
  NetworkRoomObject* FindNearTarget() const;
  bool IsSuitableTarget(NetworkRoomObject& object) const;
  bool TryFindPathToPointNonAlloc(Point targetPoint, std::vector<Point>& path) const;
  const std::shared_ptr<MoveAtPathAITask> _moveAtPathAITask = std::make_shared<MoveAtPathAITask>();
  AITaskPtr _shotTask;  // at what lies in the way
  eng::Ref<NetworkRoomObject> _target;
  eng::Latest _updateTask;
  bool _hasGivenUp = false;
};
}  // namespace Quarnel::GameServer
