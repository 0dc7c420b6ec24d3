#include "GameServer/Tanks/NetworkTankMoving.h"
#include <algorithm>
#include "Common/MathUtils.h"
#include "Engine/Net/Describe.h"
#include "Engine/Net/NetClient.h"
#include "GameServer.Map.Core/MapUtils.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
CLASS(NetworkTankMoving, NetworkTankComponent, "Quarnel.GameServer.Scripts.Tanks.NetworkTankMoving") {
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
static constexpr float kFactorWithFlag = 0.7f, kFactorSlowedByBullet = 0.6f;

static float squared(const eng::Vec3& v) { return v.x * v.x + v.y * v.y + v.z * v.z; }

Direction NetworkTankMoving::ViewDirection() const { return ofThisSide(_serverViewDirection, _clientViewDirection); }
Direction NetworkTankMoving::CurrentMoveDirection() const {
  return ofThisSide(_serverMoveDirection, _clientMoveDirection);
}
Direction NetworkTankMoving::TargetMoveDirection() const {
  return ofThisSide(_serverTargetDirection, _clientTargetDirection);
}
void NetworkTankMoving::SetDirectionMove(Direction direction) {
  setHere(_serverTargetDirection, _clientTargetDirection, direction);
}
void NetworkTankMoving::SetViewDirection(Direction direction) {
  setHere(_serverViewDirection, _clientViewDirection, direction);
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
  const NetworkTankStatus& status = tankStatus();
  if (!status.IsCanMove() || status.IsFreezingFromBonus() || status.isDead())
    return;
  IsMovingNow = squared(object().worldPosition() - PointDestination()) > kArrived;
  if (isMicrostanFromBullet())
    return;
  if (isServer()) {
    if (!IsMovingNow())
      turnOrBeginToDrive(deltaTime);
    const Direction direction = CurrentMoveDirection();
    if (direction != Direction::None && direction == TargetMoveDirection() && IsCanMoveFront())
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
    _currentTimeStartMoving = 0;  // only a turn begins the hold anew: who goes on the same way drives at once
    SetViewDirection(wanted);
  } else if (_currentTimeStartMoving > delayBeforeStartingMove)
    SetCurrentMoveDirection(wanted);
}
void NetworkTankMoving::drive(Direction direction, float deltaTime) {
  float budget = deltaTime;
  for (int step = 1; budget > 0; ++step) {
    if (!IsCanMove(direction))
      return;
    const float speed = ActualSpeed();
    setHere(_serverSpeed, _clientSpeed, speed);
    const eng::Vec3 from = object().worldPosition();
    eng::Vec3 next;
    if (!MapUtils::TryMove(from, budget, speed, direction, next))
      return;
    SetPointDestination(MapUtils::GetNearestMovePoint(from, direction));  // the end of the cell that it is crossing
    if (!SetPosition(next, false) || !IsCanMoveFront())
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
bool NetworkTankMoving::IsCanMove(Direction direction) const { return IsCanMove(tank().GridPoint(), direction); }
bool NetworkTankMoving::IsCanMove(GameServer::Point from, Direction direction) const {
  return direction != Direction::None &&
         IsCanMove(MapUtils::GetMoveRect(tank().VolumeOffset(), tank().Size(), from, direction));
}
bool NetworkTankMoving::IsCanMove(const RectInt& area) const {
  return IsCanMoveByGround(area) && IsCanMoveByObject(area);
}
bool NetworkTankMoving::passes(const MapTile& tile) const {
  if (tile.CanMove.value_or(true))
    return true;
  // Who flies, or stands in an obstacle after a flight, crosses what bullets cross.
  return (tankStatus().IsEnableBonusFly() || IsObstacle()) && tile.CanBulletMove.value_or(false);
}
bool NetworkTankMoving::IsCanMoveByGround(const RectInt& area) const {
  const NetworkTileMap* map = room().TileMap();
  if (!map || !map->ContainsRect(area))
    return false;
  for (int x = area.x; x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y)
      if (const MapTile* tile = map->GetTileByPoint({x, y}); tile && !passes(*tile))
        return false;
  return true;
}
static Point twiceTheWay(const RectInt& from, const RectInt& to) {  // from centre to centre
  return {2 * (to.x - from.x) + to.width - from.width, 2 * (to.y - from.y) + to.height - from.height};
}
bool NetworkTankMoving::IsCanMoveByObject(const RectInt& area) const {
  const RectInt own = tank().Volume();
  const auto way = twiceTheWay(own, area);
  return !room().AnyObject(area, [&](const NetworkRoomObject& object) {
    if (object.TankCanMoveThis())
      return false;
    // Who stands inside another, as after a resurrection, may go anywhere but further into it.
    const RectInt other = object.Volume();
    const auto there = twiceTheWay(own, other);
    return !other.Overlaps(own) || way.x * there.x + way.y * there.y > 0;
  });
}
bool NetworkTankMoving::IsCanFly(const RectInt& area) const {
  const NetworkTileMap* map = room().TileMap();
  for (int x = area.x; map && x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y)
      if (const MapTile* tile = map->GetTileByPoint({x, y}); tile && !tile->CanBulletMove.value_or(false))
        return false;
  return true;
}
bool NetworkTankMoving::IsCanMoveAfterShot(GameServer::Point from, Direction direction, const MapTile*& mapTile) const {
  return IsCanMoveAfterShot(from, MapUtils::GetMoveRect(tank().VolumeOffset(), tank().Size(), from, direction),
                            direction, mapTile);
}
bool NetworkTankMoving::IsCanMoveAfterShot(GameServer::Point from, const RectInt& area, Direction direction,
                                           const MapTile*& mapTile) const {
  mapTile = nullptr;
  const NetworkTileMap* map = room().TileMap();
  if (!map || !map->ContainsRect(area))
    return false;
  const RectInt shot =
      NetworkBullet::GetVolumeAtPoint(MapUtils::MovePointAt(from, tank().Size(), direction), direction);
  bool blocked = false;
  for (int x = area.x; x < area.xMax(); ++x)
    for (int y = area.y; y < area.yMax(); ++y) {
      const MapTile* tile = map->GetTileByPoint({x, y});
      if (!tile || passes(*tile))
        continue;
      blocked = true;
      if (!shot.Contains({x, y}))
        continue;
      if (!NetworkBullet::IsCanDestruct(&tank(), *tile))
        return false;
      mapTile = tile;
    }
  return !blocked || mapTile;
}

// ---- jumps and other ways to get somewhere
GameServer::Point NetworkTankMoving::GetJumpPoint(Direction direction, int distance) const {
  GameServer::Point current = tank().GridPoint(), result = current;
  int freeSince = -1;  // steps since the last obstacle that it flew over; -1: none yet
  for (; distance > 0; --distance) {
    const RectInt area = MapUtils::GetMoveRect(tank().VolumeOffset(), tank().Size(), current, direction);
    if (IsCanMove(area))
      freeSince += freeSince >= 0;
    else if (IsCanFly(area))
      freeSince = 0;
    else
      break;
    current = MapUtils::GetNextPoint(current, direction);
    if (freeSince == -1 || freeSince > 3)  // the whole tank has left the obstacle
      result = current;
  }
  return result;
}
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
}  // namespace Quarnel::GameServer
