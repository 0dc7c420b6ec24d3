#include "GameServer/Ai/DrivingTasks.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
using namespace TankAIUtils;
static constexpr int kFightingDistance = 14;  // cells
static eng::Random& random() { return eng::Context::current().random; }

void MoveAtDirectionAITask::OnStart() { tank()->TankMoving().SetDirectionMove(Direction); }

bool RotateAtAITask::IsCompleted() const { return tank()->TankMoving().ViewDirection() == Direction; }
void RotateAtAITask::OnStart() { _turn = RotateAtAsync(tank(), Direction); }

// ---- at random
void RandomMoveAITask::OnUpdate() {
  NetworkTankMoving& moving = tank()->TankMoving();
  const bool entersCell = tank()->GridPoint() != _point;
  _point = tank()->GridPoint();
  if (entersCell && random().below(100) < TurnChance && TakeTurn())
    return;
  if (moving.TargetMoveDirection() == Direction::None || !moving.IsCanMoveFront())
    moving.SetDirectionMove(FindWay());
}
Direction RandomMoveAITask::FindWay() const {
  const NetworkTankMoving& moving = tank()->TankMoving();
  const std::array<Direction, 4> ways = ClockwiseFromAnywhere();
  for (const Direction way : ways)
    if (moving.IsCanMove(way))
      return way;
  for (const Direction way : ways)
    if (const MapTile* wall = nullptr; moving.IsCanMoveAfterShot(tank()->GridPoint(), way, wall) && wall)
      return way;
  return Direction::None;
}
bool RandomMoveAITask::TakeTurn() {
  NetworkTankMoving& moving = tank()->TankMoving();
  const Direction first = random().below(2) ? Direction::Right : Direction::Left;
  for (const Direction side : {first, MapUtils::Opposite(first)})
    if (const Direction way = GetAbsoluteDirection(moving.ViewDirection(), side); moving.IsCanMove(way)) {
      moving.SetDirectionMove(way);
      return true;
    }
  return false;
}

// ---- after a tank
void FollowTargetAITask::OnStart() {
  _targetLoss = false;
  _loop = MoveToTargetAsync();
}
// Enough to let a shot pass.
bool FollowTargetAITask::HasRoomAside(Direction ahead) const {
  const NetworkTankMoving& moving = tank()->TankMoving();
  return std::ranges::any_of(std::array{Direction::Left, Direction::Right}, [&](Direction side) {
    const Direction way = GetAbsoluteDirection(ahead, side);
    return moving.IsCanMove(way) && moving.IsCanMove(MapUtils::GetNextPoint(tank()->GridPoint(), way), way);
  });
}
bool FollowTargetAITask::IsCompleted() const {
  return !Target || Target->TankStatus().isDead() || !_loop.running() || _targetLoss;
}
eng::Task<> FollowTargetAITask::MoveToTargetAsync() {
  for (;; co_await eng::nextFrame()) {
    if (!Target)
      continue;
    const Point own = tank()->GridPoint(), target = Target->GridPoint();
    const int dx = std::abs(own.x - target.x), dy = std::abs(own.y - target.y);
    const Direction there = GetViewDirection(own, target);
    const bool touches = (dx <= 4 && dy <= 1) || (dy <= 4 && dx <= 1);
    const bool inLine = touches || FindNearEnemyAtDirection(*tank(), there, 100);
    // When nobody can dodge, only the one who comes close hits more than the other's bullets.
    const bool isNear = dx + dy <= kFightingDistance && HasRoomAside(there);
    if (inLine && (isNear || !tank()->TankMoving().IsCanMove(there))) {
      co_await RotateAtAsync(tank(), there);
      continue;
    }
    const std::optional<Direction> way = inLine ? there : GetSimpleMoveDirectionToPoint(*tank(), target);
    _targetLoss = !way;
    tank()->TankMoving().SetDirectionMove(way.value_or(there));
  }
}

// ---- along a wall
eng::Task<> MoveByHandAiTask::DoAsync() {
  for (;; co_await eng::nextFrame()) {
    NetworkTankMoving& moving = tank()->TankMoving();
    const bool free = moving.IsCanMove(GetAbsoluteDirection(moving.ViewDirection(), Direction::Right));
    if (free && tank()->GridPoint() != _prevPoint && _obstacleOnRightAtPrevPoint) {  // the wall has ended
      _obstacleOnRightAtPrevPoint = false;
      co_await RelativeRotateAtAsync(tank(), Direction::Right);
    } else {
      _obstacleOnRightAtPrevPoint = !free;
      if (moving.IsCanMoveFront())
        moving.SetDirectionMove(moving.ViewDirection());
      else
        co_await RelativeRotateAtAsync(tank(), Direction::Left);
    }
    _prevPoint = tank()->GridPoint();
  }
}
}  // namespace Quarnel::GameServer
