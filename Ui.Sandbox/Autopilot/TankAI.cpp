#include "Ui.Sandbox/Autopilot/TankAI.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Ai/GameAiUtils.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTankShooting.h"
#include "Ui.Sandbox/Autopilot/DrivingStates.h"

namespace Quarnel::GameServer {
CLASS(TankAI, eng::Component) {}

static constexpr int MAXCheckDistanceToTarget = 30;  // cells

NetworkTank& AIState::Tank() const { return *_tankAI->tank; }

TankAI::TankAI()
    : RandomMoveAIState(std::make_unique<GameServer::RandomMoveAIState>()),
      TargetMoveAIState(std::make_unique<GameServer::TargetMoveAIState>()) {}
TankAI::~TankAI() = default;
void TankAI::Init(NetworkTank& own) {
  tank = &own;
  _onDeactivate.clear();
  _onDeactivate.on(own.onGameEvent, [this](const GameEvent& event) {
    if (auto* damage = std::get_if<TankDamageEvent>(&event))
      WasHitBy(damage->attacker.get());
    else if (auto* ricochet = std::get_if<RicochetEvent>(&event))
      WasHitBy(ricochet->attacker.get());
  });
}
void TankAI::WasHitBy(NetworkTank* attacker) {
  if (!Config.moveToAggressor || !attacker || tank == attacker)
    return;
  target = attacker;
  lockTargetAt = eng::Context::current().clock.time;
  SetState(*TargetMoveAIState);
}
void TankAI::SetState(AIState& state) {
  if (_aiState == &state)
    return;
  if (_aiState)
    _aiState->OnStateExit();
  _aiState = &state;
  state.Init(*this);
  state.OnStateEnter();
}
void TankAI::update() {
  if (!tank)
    return;
  if (!_aiState || (_aiState == TargetMoveAIState.get() && (!target || target->TankStatus().isDead())))
    SetState(*RandomMoveAIState);
  _aiState->Update();
  if (Config.canShoot)
    tank->TankShooting().Fire();
}

// A line two cells wide, up to a wall, that crosses the middle of a tank.
bool TankAI::TryGetTanksToDirection(std::vector<NetworkTank*>& tanks, Direction direction) const {
  const NetworkRoom& room = *tank->room();
  const Point own = tank->GridPoint(), beside = MapUtils::IsHorizontal(direction) ? Point{0, 1} : Point{1, 0};
  const auto passes = [&](Point p) { return NetworkBullet::IsCanMoveByTile(room.TileMap()->GetTileByPoint(p)); };
  std::vector<Point> ray;
  NetworkRoom::Objects objects;
  room.GetAllObjectsNonAlloc(objects);
  for (NetworkRoomObject* object : objects) {
    auto* other = dynamic_cast<NetworkTank*>(object);
    if (!other || !NetworkBullet::CanHitTank(tank.get(), *other))
      continue;
    if (ray.empty())
      GameAiUtils::RayCastByDirectionNonAlloc(
          own, room, direction, ray, [&](Point p) { return passes(p) && passes(p - beside); },
          MAXCheckDistanceToTarget);
    const Point at = other->GridPoint();
    if (std::ranges::any_of(ray, [middle = RectInt{at.x - 1, at.y - 1, 2, 2}](Point p) { return middle.Contains(p); }))
      tanks.push_back(other);
  }
  return !tanks.empty();
}
}  // namespace Quarnel::GameServer
