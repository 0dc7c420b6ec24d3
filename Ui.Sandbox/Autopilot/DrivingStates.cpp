#include "Ui.Sandbox/Autopilot/DrivingStates.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTanksInMap.h"

namespace Quarnel::GameServer {
static constexpr std::array Directions{Direction::Down, Direction::Left, Direction::Right, Direction::Up};

static void turnTo(NetworkTankMoving& moving, Direction direction) {  // and stand
  moving.SetDirectionMove(moving.ViewDirection() == direction ? Direction::None : direction);
}

// ---- wander
void RandomMoveAIState::Update() {
  if (!Ai().Config.canMove || (Ai().Config.rotateToEnemy && TurnToEnemy()))
    return;
  NetworkTankMoving& moving = Tank().TankMoving();
  if (moving.TargetMoveDirection() == Direction::None || !moving.IsCanMoveFront())
    moving.SetDirectionMove(eng::Context::current().random.oneOf(Directions));
}
bool RandomMoveAIState::TurnToEnemy() {
  constexpr int kNear = 6;  // cells
  for (const Direction direction : Directions) {
    std::vector<NetworkTank*> enemies;
    if (!Ai().TryGetTanksToDirection(enemies, direction))
      continue;
    const Point way = enemies[0]->GridPoint() - Tank().GridPoint();
    if (way.x * way.x + way.y * way.y > kNear * kNear)
      Tank().TankMoving().SetDirectionMove(direction);
    else
      turnTo(Tank().TankMoving(), direction);
    return true;
  }
  return false;
}

// ---- hunt
void TargetMoveAIState::Update() {
  eng::Ref<NetworkTank>& target = Ai().target;
  if (!Ai().Config.canMove || !target || target->TankStatus().isDead())
    return;
  if (eng::Context::current().clock.time >= Ai().lockTargetAt + static_cast<double>(Ai().Config.maxTargetLockTime)) {
    target = nullptr;
    return;
  }
  const Point own = Tank().GridPoint(), there = target->GridPoint();
  const int dx = std::abs(own.x - there.x), dy = std::abs(own.y - there.y);
  if (dx == 0 && dy == 0)
    return;
  NetworkTankMoving& moving = Tank().TankMoving();
  if ((dx <= 4 && dy <= 1) || (dy <= 4 && dx <= 1))
    return turnTo(moving, TankAIUtils::GetViewDirection(own, there));
  const auto [primary, secondary] = TankAIUtils::GetDirectionToPoint(own, there);
  const Direction wanted = moving.TargetMoveDirection();
  if ((wanted == primary || wanted == secondary) && moving.IsCanMove(wanted))
    return;
  if (const auto way = TankAIUtils::GetSimpleMoveDirectionToPoint(Tank(), there))
    moving.SetDirectionMove(*way);
  else
    target = nullptr;
}

// ---- around walls
void TankMoveToObjectAiState::Update() {
  if (Tank().TankStatus().isDead())
    return;
  FollowPath();
  if (!_tankTarget || _tankTarget->TankStatus().isDead())
    FindNearestTank();
  if (_tankTarget && _currentPath.empty() && !Tank().TankMoving().IsMovingNow())
    FindPath();
}
void TankMoveToObjectAiState::FollowPath() {
  constexpr std::size_t kFollowed = 10;  // nodes; then the target will have moved
  if (_currentPath.empty())
    return;
  if (_indexToPath < _currentPath.size() && _currentPath[_indexToPath]->Cell() == Tank().GridPoint())
    ++_indexToPath;
  const bool goesOn = _indexToPath < _currentPath.size() && _indexToPath <= kFollowed;
  Tank().TankMoving().SetDirectionMove(goesOn ? _currentPath[_indexToPath]->Direction : Direction::None);
  if (!goesOn)
    _currentPath.clear();
}
void TankMoveToObjectAiState::FindNearestTank() {
  _tankTarget = nullptr;
  const auto distance = [&](const NetworkTank& other) {
    const Point way = other.GridPoint() - Tank().GridPoint();
    return way.x * way.x + way.y * way.y;
  };
  for (NetworkTank* other : Room().TanksInMap().Tanks())
    if (other != &Tank() && !other->TankStatus().isDead() &&
        (!_tankTarget || distance(*other) < distance(*_tankTarget)))
      _tankTarget = other;
}
void TankMoveToObjectAiState::FindPath() {
  PathFinder::UpdateTileGrid(Room(), _tileGridData);
  TilePoint *start = _tileGridData->GetTile(Tank().GridPoint()),
            *end = _tileGridData->GetTile(_tankTarget->GridPoint());
  _indexToPath = 0;
  if (!start || !end || !PathFinderAStarImpl(*_tileGridData, *start, *end).FindPath(_currentPath))
    Ai().SetState(*Ai().RandomMoveAIState);
}
}  // namespace Quarnel::GameServer
