#include "GameServer/Ai/DodgeTaskStack.h"
#include "Common/MathUtils.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer {
static constexpr double kCheckDelay = 0.2, kMostForAStep = 1;  // seconds
static constexpr int kSight = 40, kBulletIsNear = 16;          // cells
static constexpr int kEnough = 2, kMost = 4;                   // cells to the side
static constexpr float kLongLoading = 0.7f;                    // seconds: time for a step
static constexpr double kStays = 0.25;                         // the probability to take it

class SideStepAITask final : public AITask {
 public:
  GameServer::Direction Direction = Direction::None;
  bool IsCompleted() const override {
    const Point way = tank()->GridPoint() - _from;
    return MapUtils::GetDistanceByDir(way, Direction) >= kEnough || Now() >= _until;
  }

 protected:
  void OnStart() override {
    _from = tank()->GridPoint();
    _until = Now() + kMostForAStep;
    tank()->TankMoving().SetDirectionMove(Direction);
  }
  void OnStop() override { tank()->TankMoving().SetDirectionMove(Direction::None); }

 private:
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
  _nextCheckTime = Now() + kCheckDelay;
  for (const Direction from : TankAIUtils::Clockwise)
    if (IsDanger(from) && !eng::Context::current().random.chance(kStays) && StepAside(from))
      return;
}
bool DodgeTaskStack::IsDanger(Direction from) const {
  NetworkRoomObject* object = TankAIUtils::FindNearEnemyAtDirection(*tank(), from, kSight);
  const Direction towards = MapUtils::Opposite(from);
  if (const auto* bullet = dynamic_cast<NetworkBullet*>(object))
    return bullet->ViewDirection() == towards &&
           Common::MathUtils::GetManhattanDistance(bullet->Volume(), tank()->Volume()) < kBulletIsNear;
  const auto* enemy = dynamic_cast<NetworkTank*>(object);
  return enemy && enemy->TankMoving().ViewDirection() == towards &&
         tank()->TankShooting().TimeDelayBetweenShooting() > kLongLoading;
}
bool DodgeTaskStack::StepAside(Direction from) {
  const NetworkTankMoving& moving = tank()->TankMoving();
  int best = 0;
  for (const Direction side : {Direction::Left, Direction::Right}) {
    const Direction way = TankAIUtils::GetAbsoluteDirection(from, side);
    Point at = tank()->GridPoint();
    int free = 0;
    for (; free < kMost && moving.IsCanMove(at, way); ++free)
      at = MapUtils::GetNextPoint(at, way);
    if (free < kEnough)
      continue;
    const Point front = MapUtils::MovePointAt(at, tank()->Size(), from);
    const bool isCover = !NetworkBullet::IsCanMove(*tank()->room()->TileMap(), front);
    const int score = free + eng::Context::current().random.below(3) + (isCover ? kMost : 0);
    if (score <= best)
      continue;
    best = score;
    _sideStep->Direction = way;
  }
  if (best > 0)
    PushActiveTask(_sideStep);
  return best > 0;
}
}  // namespace Quarnel::GameServer
