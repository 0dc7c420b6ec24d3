#include "GameServer/Ai/MoveAtPathAITask.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
static constexpr double kMostPressing = 1;  // seconds

std::optional<Point> MoveAtPathAITask::TryGetNextPoint() const {
  return _pathIndex < _path.size() ? std::optional(_path[_pathIndex]) : std::nullopt;
}
void MoveAtPathAITask::OnStart() {
  _path = Path;
  _pathIndex = 0;
  _pressesSince = Now();
  _moving = true;
  _isStuck = false;
}
void MoveAtPathAITask::OnStop() {
  _pathIndex = _path.size();
  _moving = false;
  tank()->TankMoving().SetDirectionMove(Direction::None);
}
void MoveAtPathAITask::OnUpdate() {
  while (TryGetNextPoint() == tank()->GridPoint())
    ++_pathIndex;
  const auto next = TryGetNextPoint();
  if (!next)
    return;
  const Direction way = TankAIUtils::GetViewDirection(tank()->GridPoint(), *next);
  if (CanGo(way))
    tank()->TankMoving().SetDirectionMove(way);
  else
    Stop();
}
bool MoveAtPathAITask::CanGo(Direction way) {
  const NetworkTankMoving& moving = tank()->TankMoving();
  const MapTile* wall = nullptr;
  const bool free = moving.IsCanMove(way);
  if (!free && !(IgnoreDestructibleObstacles && moving.IsCanMoveAfterShot(tank()->GridPoint(), way, wall)))
    return false;
  if (free || wall)
    _pressesSince = Now();
  _isStuck = Now() - _pressesSince >= kMostPressing;  // against something that is no tile
  return !_isStuck;
}
}  // namespace Quarnel::GameServer
