// The client's half of NetworkTankMoving: it follows what the server says.
#include <algorithm>
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Engine.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::GameServer {
static constexpr float kFarOff = 2;  // units; more than this a client makes good at once

void NetworkTankMoving::OnStartClientExt() {
  NetworkTankComponent::OnStartClientExt();
  if (isClientOnly())  // a first state that equals the default calls no hook
    _clientViewDirection = _serverViewDirection();
  rotateTank();
  SetPosition(_serverPoint(), true);
  _clientPointDestination = _serverPointDestination();
  _serverSyncTime = eng::netTime();
}
void NetworkTankMoving::OnViewDirectionChanged(const Direction&, const Direction& now) {
  _clientViewDirection = now;
  rotateTank();
  if (!isServer())
    onViewDirectionChanged(now);
}
void NetworkTankMoving::OnMoveDirectionChanged(const Direction&, const Direction& now) {
  _serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _clientMoveDirection = now;
}
void NetworkTankMoving::OnTargetDirectionChanged(const Direction&, const Direction& now) {
  _serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _clientTargetDirection = now;
}
void NetworkTankMoving::OnServerPointDestinationChanged(const eng::Vec3&, const eng::Vec3& now) {
  _serverSyncTime = eng::the<eng::NetClient>().packetTime();
  _clientPointDestination = now;
}
void NetworkTankMoving::OnServerPointChanged(const eng::Vec3&, const eng::Vec3& now) {
  _serverSyncTime = eng::the<eng::NetClient>().packetTime();
  if (!isServer() && ClientStarted() && (now - _point).length() > kFarOff)
    SetPosition(now, true);
}
void NetworkTankMoving::positionSet(const eng::Vec3& position, bool teleport) {
  if (isServer())
    return;  // a host's tank may have driven on since then
  SetPosition(position, teleport);
  _clientPointDestination = position;  // or it would glide back
}
void NetworkTankMoving::teleported(const eng::Vec3& position) { positionSet(position, true); }

// ---- prediction, for a client that steers its tank before the server has answered; switched off
NetworkTankMoving::Snapshot NetworkTankMoving::takeSnapshot() const {
  return {static_cast<float>(eng::netTime()), object().worldPosition(), _clientPointDestination, _clientMoveDirection};
}
NetworkTankMoving::Snapshot NetworkTankMoving::snapshotAt(double time) const {
  const auto next = std::ranges::lower_bound(_clientSnapshots, time, {}, &Snapshot::time);
  if (next != _clientSnapshots.end() && (next->time == time || next == _clientSnapshots.begin()))
    return *next;
  const Snapshot after = next == _clientSnapshots.end() ? takeSnapshot() : *next;
  if (_clientSnapshots.empty())
    return after;
  const Snapshot& before = *std::prev(next);
  const double span = after.time - before.time;
  const float k = span == 0 ? 0 : static_cast<float>(std::clamp((time - before.time) / span, 0.0, 1.0));
  return {time, before.point + (after.point - before.point) * k, after.pointDestination, after.moveDirection};
}
void NetworkTankMoving::predict(float deltaTime) {
  if (now() >= _lastSnapshotTime + snapshotInterval) {
    if (_clientSnapshots.size() == 30)
      _clientSnapshots.erase(_clientSnapshots.begin());
    _clientSnapshots.push_back(takeSnapshot());
    _lastSnapshotTime = now();
  }
  const Snapshot then = snapshotAt(_serverSyncTime);
  const float off = (then.pointDestination - _serverPointDestination()).length();
  if (off == 0 || (off <= 1 && then.moveDirection != Direction::None)) {
    _outOfSyncTime = 0;
    return;
  }
  _outOfSyncTime += deltaTime;
  if (_outOfSyncTime >= 2)
    resynchronise();
  else if (_outOfSyncTime >= 0.5f)
    _clientPointDestination = _serverPointDestination();
}
void NetworkTankMoving::resynchronise() {
  _clientSnapshots.clear();
  SetPosition(_serverPoint(), true);
  _clientSpeed = _serverSpeed();
  _clientMoveDirection = _serverMoveDirection();
  _clientViewDirection = _serverViewDirection();
  rotateTank();
  _clientTargetDirection = _serverTargetDirection();
  _clientPointDestination = _serverPointDestination();
}
}  // namespace Quarnel::GameServer
