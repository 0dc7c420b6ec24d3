#include "GameServer/Tanks/NetworkTankFollowing.h"
#include <algorithm>
#include "Engine/Base/Text.h"
#include "Engine/Net/NetClient.h"

namespace Quarnel::GameServer {
static constexpr int kSnapshots = 30;

std::string NetworkTankFollowing::Snapshot::ToString() const {
  const auto directions = eng::split(names(moveDirection), ' ');
  const auto place = [](const eng::Vec3& at) { return fmt::format("({:.2f}, {:.2f}, {:.2f})", at.x, at.y, at.z); };
  return fmt::format("time: {}, point: {}, pointDestination: {}, moveDirection: {}", time, place(point),
                     place(pointDestination), directions[static_cast<std::size_t>(moveDirection)]);
}
NetworkTankFollowing::Snapshot NetworkTankFollowing::snapshotAt(double time, const Snapshot& now) const {
  const int found = _snapshots->BinarySearch(time, &Snapshot::time), next = found < 0 ? ~found : found;
  const Snapshot after = next == _snapshots->Count() ? now : (*_snapshots)[next];
  if (found >= 0 || next == 0)
    return after;
  const Snapshot& before = (*_snapshots)[next - 1];
  const double span = after.time - before.time;
  const float k = span == 0 ? 0 : static_cast<float>(std::clamp((time - before.time) / span, 0.0, 1.0));
  return {time, before.point + (after.point - before.point) * k, after.pointDestination, after.moveDirection};
}
NetworkTankFollowing::Step NetworkTankFollowing::Predict(const eng::Vec3& position, const eng::Vec3& serverDestination,
                                                         float deltaTime, float snapshotInterval) {
  const Snapshot now{eng::netTime(), position, pointDestination, moveDirection};
  if (!_snapshots)
    _snapshots.emplace(kSnapshots);
  if (now.time >= _lastSnapshotTime + snapshotInterval) {
    _snapshots->Add(now);
    _lastSnapshotTime = now.time;
  }
  const Snapshot then = snapshotAt(serverSyncTime, now);
  const float off = (then.pointDestination - serverDestination).length();
  if (off == 0 || (off <= 1 && then.moveDirection != Direction::None)) {
    _outOfSyncTime = 0;
    return Step::InTime;
  }
  _outOfSyncTime += deltaTime;
  if (_outOfSyncTime < 2)
    return _outOfSyncTime < 0.5f ? Step::InTime : Step::GoesAstray;
  if (_outOfSyncTime - deltaTime < 2)
    eng::logInfo("A tank begins anew at the server's place, since it was elsewhere: {}", then.ToString());
  _snapshots->Clear();
  return Step::IsLost;
}
}  // namespace Quarnel::GameServer
