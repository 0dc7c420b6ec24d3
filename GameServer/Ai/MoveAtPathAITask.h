#pragma once
#include <optional>
#include <vector>
#include "GameServer.Ai.Core/AITask.h"
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
// Drives along a path. Stops, without being complete, where it cannot go on.
class MoveAtPathAITask final : public AITask {
 public:
  std::vector<Point> Path;                   // its corners; taken over at the start
  bool IgnoreDestructibleObstacles = false;  // press on where a shot would clear the way
  std::optional<Point> TryGetNextPoint() const;
  bool IsCompleted() const override { return _moving && !TryGetNextPoint(); }
  bool IsStuck() const { return _isStuck; }  // it has stopped after pressing in vain

 protected:
  void OnStart() override;
  void OnStop() override;
  void OnUpdate() override;

 private:
  bool CanGo(Direction way);
  std::vector<Point> _path;
  std::size_t _pathIndex = 0;  // of the next point to reach
  double _pressesSince = 0;
  bool _moving = false, _isStuck = false;
};
}  // namespace Quarnel::GameServer
