#include "GameServer/Tanks/NetworkTankMoving.h"
#include <algorithm>
#include "Common/MathUtils.h"
#include "Engine/Net/Describe.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/TankWays.h"

namespace Quarnel::GameServer {
CLASS(NetworkTankMoving, NetworkTankComponent) {
  c.wireName("Quarnel.GameServer.Scripts.Tanks.NetworkTankMoving");

  c.field("delayBeforeStartingMove", &Self::delayBeforeStartingMove).field("snapshotInterval", &Self::snapshotInterval);
  c.sync(&Self::_speedMove);
  c.sync<&Self::OnViewDirectionChanged>(&Self::_serverViewDirection);
  c.sync<&Self::OnMoveDirectionChanged>(&Self::_serverMoveDirection);
  c.sync<&Self::OnTargetDirectionChanged>(&Self::_serverTargetDirection);
  c.sync<&Self::OnServerPointDestinationChanged>(&Self::_serverPointDestination);
  c.sync(&Self::_serverSpeed);
  c.sync<&Self::OnServerPointChanged>(&Self::_serverPoint);
  c.sync(&Self::isSlowdownFromBullet).sync(&Self::isMicrostanFromBullet);
  c.clientCall<&Self::positionSet>("RpcSetPosition", &Self::RpcSetPosition);
  c.clientCall<&Self::teleported>("RpcTeleportAt", &Self::RpcTeleportAt);
}

static constexpr float kArrived = 0.00001f;  // squared distance
static constexpr int kMostStepsAFrame = 11;
static constexpr float kFarOff = 2;  // units; more than this a client makes good at once
static constexpr float kFactorWithFlag = 0.7f, kFactorSlowedByBullet = 0.6f;

static float squared(const eng::Vec3& v) { return v.x * v.x + v.y * v.y + v.z * v.z; }

Direction NetworkTankMoving::ViewDirection() const { return ofThisSide(_serverViewDirection, _client.viewDirection); }
Direction NetworkTankMoving::CurrentMoveDirection() const {
  return ofThisSide(_serverMoveDirection, _client.moveDirection);
}
Direction NetworkTankMoving::TargetMoveDirection() const {
  return ofThisSide(_serverTargetDirection, _client.targetDirection);
}
void NetworkTankMoving::SetDirectionMove(Direction direction) {
  setHere(_serverTargetDirection, _client.targetDirection, direction);
}
void NetworkTankMoving::SetViewDirection(Direction direction) {
  setHere(_serverViewDirection, _client.viewDirection, direction);
  onViewDirectionChanged(direction);
  rotateTank();
}
void NetworkTankMoving::rotateTank() { object().angle = MapUtils::ToAngle(ViewDirection()); }
eng::Vec3 NetworkTankMoving::GetPositionWithoutMoving() const { return PointDestination(); }
eng::Vec3 NetworkTankMoving::GetSnapPoint(const eng::Vec3& p) {
  return {std::nearbyint(p.x), std::nearbyint(p.y), std::nearbyint(p.z)};
}
void NetworkTankMoving::SetSpeedRemap(float speedCorrect, eng::Vec2 minMax) {
  constexpr eng::Vec2 out = TankCharacteristics::SpeedMinMaxInGame;
  _speedMove = Common::MathUtils::Remap(minMax.x, minMax.y, out.x, out.y, speedCorrect);
}

// ---- a frame
void NetworkTankMoving::CustomUpdate(float deltaTime) {
  if (!tankStatus().MayDrive())
    return;
  IsMovingNow = squared(object().worldPosition() - PointDestination()) > kArrived;
  if (isMicrostanFromBullet())
    return;
  if (isServer()) {
    if (!IsMovingNow())
      turnOrBeginToDrive(deltaTime);
    const Direction direction = CurrentMoveDirection();
    if (direction != Direction::None && direction == TargetMoveDirection() && IsCanMove(direction))
      return drive(direction, deltaTime);
    if (!IsMovingNow())
      return;
  }
  moveToDestination(deltaTime);
  if (_predictionEnabled && isClientOnly())
    predict(deltaTime);
}
void NetworkTankMoving::turnOrBeginToDrive(float deltaTime) {
  const Direction wanted = TargetMoveDirection();
  if (wanted != Direction::None)
    _currentTimeStartMoving += deltaTime;
  if (wanted != ViewDirection()) {
    SetCurrentMoveDirection(Direction::None);
    if (wanted == Direction::None)
      return;
    _currentTimeStartMoving = 0;  // only a turn begins the hold anew: a tank that goes on the same way drives at once
    SetViewDirection(wanted);
  } else if (_currentTimeStartMoving > delayBeforeStartingMove)
    SetCurrentMoveDirection(wanted);
}
void NetworkTankMoving::drive(Direction direction, float deltaTime) {
  float budget = deltaTime;
  for (int step = 1; budget > 0; ++step) {
    const float speed = ActualSpeed();
    setHere(_serverSpeed, _client.speed, speed);
    const eng::Vec3 from = object().worldPosition();
    eng::Vec3 next;
    if (!MapUtils::TryMove(from, budget, speed, direction, next))
      return;
    SetPointDestination(MapUtils::GetNearestMovePoint(from, direction));  // the end of the cell that it is crossing
    const eng::Vec3 cell = _point;
    if (!SetPosition(next, false) || (!(_point == cell) && !IsCanMove(direction)))
      return;
    SetPointDestination(MapUtils::GetNearestMovePoint(next, direction));
    if (step == kMostStepsAFrame)
      return eng::logWarning("protect");
  }
}
void NetworkTankMoving::moveToDestination(float deltaTime) {
  const eng::Vec3 position = object().worldPosition(), way = PointDestination() - position;
  const float reach = ActualSpeed() * deltaTime;
  if (squared(way) <= reach * reach)
    SetPosition(PointDestination(), false);
  else
    SetPosition(position + way * (reach / way.length()), false);
}
bool NetworkTankMoving::SetPosition(const eng::Vec3& position, bool teleport) {
  const unsigned move = ++_moves;
  object().setWorldPosition(position);
  if (const eng::Vec3 snapped = GetSnapPoint(position); !(snapped == _point)) {
    _point = snapped;
    tank().SetGridPoint(NetworkTileMap::ConvertWorldPositionToMapPoint(snapped));
    if (_moves != move)
      return false;
    onPointChanged({snapped, teleport});
    refreshGround();
  }
  if (isServer())
    _serverPoint = position;
  return true;
}

// ---- the ground
void NetworkTankMoving::refreshGround() {
  const NetworkTileMap* map = room().TileMap();
  const GameServer::Point at = NetworkTileMap::ConvertWorldPositionToMapPoint(GetSnapPoint(object().worldPosition()));
  const RectInt volume = tank().GetVolumeAtPoint(at);
  int covers = 0;
  bool obstacle = false, slow = false;
  float factor = 1;
  for (int x = volume.x; map && x < volume.xMax(); ++x)
    for (int y = volume.y; y < volume.yMax(); ++y)
      if (const MapTile* tile = map->GetTileByPoint({x, y})) {
        covers += tile->SortLayer > 0;
        obstacle |= !tile->CanMove.value_or(true);
        if (tile->DownSpeed > 0) {
          slow = true;
          factor = std::min(factor, tile->DownSpeed);
        }
      }
  _speedMod = factor;
  IsOverlapped = covers > 0;
  OverlappedCount = covers;
  IsObstacle = obstacle;
  IsSlowed = slow;
}
float NetworkTankMoving::GroundSpeed() const {
  const float factor = tankStatus().IsEnableBonusFly() ? 1 : _speedMod;
  return 1 / (_speedMove() + _speedMove() * (1 - factor));
}
float NetworkTankMoving::ActualSpeed() const {
  float speed = GroundSpeed();
  if (tankStatus().flag())
    speed *= kFactorWithFlag;
  if (isSlowdownFromBullet())
    speed *= kFactorSlowedByBullet;
  return speed;
}

// ---- where it can go
bool NetworkTankMoving::IsCanMove(GameServer::Point from, Direction direction) const {
  return TankWays::IsCanMove(tank(), from, direction);
}
bool NetworkTankMoving::IsCanMove(Direction direction) const { return IsCanMove(tank().GridPoint(), direction); }
bool NetworkTankMoving::IsCanMove(const RectInt& area) const { return TankWays::IsCanMove(tank(), area); }
bool NetworkTankMoving::IsCanMove(const MapTile& tile) const { return TankWays::IsCanMove(tank(), tile); }
bool NetworkTankMoving::IsCanMoveByGround(const RectInt& area) const {
  return TankWays::IsCanMoveByGround(tank(), area);
}
bool NetworkTankMoving::IsCanFly(const RectInt& area) const { return TankWays::IsCanFly(room(), area); }
bool NetworkTankMoving::IsCanMoveAfterShot(GameServer::Point from, Direction direction, const MapTile*& mapTile) const {
  return IsCanMoveAfterShot(from, MapUtils::GetMoveRect(tank().VolumeOffset(), tank().Size(), from, direction),
                            direction, mapTile);
}
bool NetworkTankMoving::IsCanMoveAfterShot(GameServer::Point from, const RectInt& area, Direction direction,
                                           const MapTile*& mapTile) const {
  return TankWays::IsCanMoveAfterShot(tank(), from, area, direction, mapTile);
}
GameServer::Point NetworkTankMoving::GetJumpPoint(Direction direction, int distance) const {
  return TankWays::GetJumpPoint(tank(), direction, distance);
}

// ---- jumps and other ways to get somewhere
void NetworkTankMoving::JumpForwardFromBonus(int distance) {
  const eng::Vec3 target = NetworkTileMap::ConvertMapPointToWorldPosition(GetJumpPoint(distance));
  if (!SetPosition(target, false))
    return;
  RpcSetPosition(target, false);
  SetPointDestination(target);
}
void NetworkTankMoving::TeleportAt(const eng::Vec3& position) {
  if (!SetPosition(position, true))
    return;
  SetPointDestination(position);
  RpcTeleportAt(position);
}
void NetworkTankMoving::TeleportAt(GameServer::Point point) {
  TeleportAt(NetworkTileMap::ConvertMapPointToWorldPosition(point));
}

// ---- what bullets do to it
void NetworkTankMoving::SetBulletSlowdown() { _slowdown = untilDestroyed(slowDown()); }
void NetworkTankMoving::SetBulletMicroStun() { _microstun = untilDestroyed(stun()); }
eng::Task<> NetworkTankMoving::slowDown() {
  eng::logInfo("SetBulletSlowdown.Start");
  isSlowdownFromBullet = true;
  co_await eng::delay(3);
  eng::logInfo("SetBulletSlowdown.Stop");
  isSlowdownFromBullet = false;
}
eng::Task<> NetworkTankMoving::stun() {
  eng::logInfo("SetBulletMicroStun.Start");
  isMicrostanFromBullet = true;
  co_await eng::delay(0.4);
  eng::logInfo("SetBulletMicroStun.Stop");
  isMicrostanFromBullet = false;
}

// ---- on clients: they follow what the server says
void NetworkTankMoving::OnStartClientExt() {
  NetworkTankComponent::OnStartClientExt();
  if (isClientOnly())  // a first state that equals the default calls no hook
    _client.viewDirection = _serverViewDirection();
  rotateTank();
  SetPosition(_serverPoint(), true);
  _client.pointDestination = _serverPointDestination();
  _client.serverSyncTime = eng::netTime();
}
void NetworkTankMoving::OnViewDirectionChanged(const Direction&, const Direction& now) {
  _client.viewDirection = now;
  rotateTank();
  if (!isServer())
    onViewDirectionChanged(now);
}
void NetworkTankMoving::OnMoveDirectionChanged(const Direction&, const Direction& now) {
  _client.serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _client.moveDirection = now;
}
void NetworkTankMoving::OnTargetDirectionChanged(const Direction&, const Direction& now) {
  _client.serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _client.targetDirection = now;
}
void NetworkTankMoving::OnServerPointDestinationChanged(const eng::Vec3&, const eng::Vec3& now) {
  _client.serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _client.pointDestination = now;
}
void NetworkTankMoving::OnServerPointChanged(const eng::Vec3&, const eng::Vec3& now) {
  _client.serverSyncTime = eng::the<eng::NetClient>().packetTime();
  if (!isServer() && ClientStarted() && (now - _point).length() > kFarOff)
    SetPosition(now, true);
}
void NetworkTankMoving::positionSet(const eng::Vec3& position, bool teleport) {
  if (isServer())
    return;  // a host's tank may have driven on since then
  SetPosition(position, teleport);
  _client.pointDestination = position;  // or it would glide back
}
void NetworkTankMoving::teleported(const eng::Vec3& position) { positionSet(position, true); }

void NetworkTankMoving::predict(float deltaTime) {
  switch (_client.Predict(object().worldPosition(), _serverPointDestination(), deltaTime, snapshotInterval)) {
    case NetworkTankFollowing::Step::InTime: return;
    case NetworkTankFollowing::Step::GoesAstray: _client.pointDestination = _serverPointDestination(); return;
    case NetworkTankFollowing::Step::IsLost: return resynchronise();
  }
}
void NetworkTankMoving::resynchronise() {
  SetPosition(_serverPoint(), true);
  _client.speed = _serverSpeed();
  _client.moveDirection = _serverMoveDirection();
  _client.viewDirection = _serverViewDirection();
  rotateTank();
  _client.targetDirection = _serverTargetDirection();
  _client.pointDestination = _serverPointDestination();
}
}  // namespace Quarnel::GameServer
