#include "GameServer/Ai/DodgeTaskStack.h"
#include "Common/MathUtils.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer {
static constexpr double kDodgeDelay = 0.2, kMostForAStep = 1;      // seconds
static constexpr int kSight = 64, kBulletIsNear = 16;              // cells
static constexpr int kOutOfLine = 2, kRoom = 4;                    // cells to the side
static constexpr float kLongLoading = 0.7f, kShortLoading = 0.4f;  // seconds: time to go, and to come back
static constexpr double kStays = 0.25;                             // the probability to take it

// Goes there, and stays until the gun is about to be ready.
class SideStepAITask final : public AITask {
 public:
  GameServer::Direction Direction = Direction::None;
  int Distance = 0;  // cells
  bool IsCompleted() const override {
    return Now() >= _until || (IsThere() && tank()->TankShooting().TimeDelayBetweenShooting() < kShortLoading);
  }

 protected:
  void OnStart() override {
    _from = tank()->GridPoint();
    _until = Now() + kMostForAStep;
    tank()->TankMoving().SetDirectionMove(Direction);
  }
  void OnUpdate() override {
    if (IsThere())
      tank()->TankMoving().SetDirectionMove(Direction::None);
  }
  void OnStop() override { tank()->TankMoving().SetDirectionMove(Direction::None); }

 private:
  bool IsThere() const { return MapUtils::GetDistanceByDir(tank()->GridPoint() - _from, Direction) >= Distance; }
  Point _from;
  double _until = 0;
};

DodgeTaskStack::DodgeTaskStack(AITaskPtr defaultTask) : _sideStep(std::make_shared<SideStepAITask>()) {
  SetDefaultTask(std::move(defaultTask));
}
void DodgeTaskStack::OnUpdate() {
  AITaskStack::OnUpdate();
  if (Now() < _nextCheckTime || _sideStep->IsActive())
    return;
  _nextCheckTime = Now() + kDodgeDelay;
  for (const Direction from : TankAIUtils::ClockwiseFromAnywhere()) {
    const NetworkRoomObject* danger = FindDanger(from);
    if (danger && !eng::Context::current().random.chance(kStays) && StepAside(from, danger->GridPoint()))
      return;
  }
}
const NetworkRoomObject* DodgeTaskStack::FindDanger(Direction from) const {
  const NetworkRoomObject* object = TankAIUtils::FindNearEnemyAtDirection(*tank(), from, kSight);
  const Direction towards = MapUtils::Opposite(from);
  bool isDanger = false;
  if (const auto* bullet = dynamic_cast<const NetworkBullet*>(object))
    isDanger = bullet->ViewDirection() == towards &&
               Common::MathUtils::GetManhattanDistance(bullet->Volume(), tank()->Volume()) < kBulletIsNear;
  else if (const auto* enemy = dynamic_cast<const NetworkTank*>(object))
    isDanger = enemy->TankMoving().ViewDirection() == towards &&
               tank()->TankShooting().TimeDelayBetweenShooting() > kLongLoading;
  return isDanger ? object : nullptr;
}
bool DodgeTaskStack::StepAside(Direction from, Point danger) {
  const NetworkTankMoving& moving = tank()->TankMoving();
  int best = 0;
  const Direction first = eng::Context::current().random.below(2) ? Direction::Left : Direction::Right;
  for (const Direction side : {first, MapUtils::Opposite(first)}) {
    const Direction way = TankAIUtils::GetAbsoluteDirection(from, side);
    const Point step = MapUtils::GetDirectionVector(way), offset = danger - tank()->GridPoint();
    const int distance = offset.x * step.x + offset.y * step.y + kOutOfLine;
    Point at = tank()->GridPoint();
    int free = 0;
    for (; free < kRoom && moving.IsCanMove(at, way); ++free)
      at = at + step;
    if (free < distance)
      continue;
    const Point front = MapUtils::MovePointAt(at, tank()->Size(), from);
    const bool isCover = !NetworkBullet::IsCanMove(*tank()->room()->TileMap(), front);
    const int score = 2 * kRoom + free - 2 * distance + eng::Context::current().random.below(3) + (isCover ? kRoom : 0);
    if (score <= best)
      continue;
    best = score;
    _sideStep->Direction = way;
    _sideStep->Distance = distance;
  }
  if (best > 0)
    PushActiveTask(_sideStep);
  return best > 0;
}
}  // namespace Quarnel::GameServer
