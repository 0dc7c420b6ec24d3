// A client's own knowledge of a tank that the server drives: copies that go on between two messages, and where the
// tank was here at which moment.
#pragma once
#include <optional>
#include "Common/CyclicBuffer.h"
#include "Engine/Base/Geometry.h"
#include "GameServer.Map.Core/Direction.h"

namespace Quarnel::GameServer {
class NetworkTankFollowing {
 public:
  Direction viewDirection = Direction::Up, moveDirection = Direction::None, targetDirection = Direction::None;
  eng::Vec3 pointDestination;
  float speed = 0;
  double serverSyncTime = 0;  // when the server last told where the tank goes

  // For a client that steers its tank before the server has answered: was it then where the server says now? Every call
  // is a frame. A tank that was elsewhere for half a second goes where the server's does, after two it begins anew
  // there.
  enum class Step { InTime, GoesAstray, IsLost };
  Step Predict(const eng::Vec3& position, const eng::Vec3& serverDestination, float deltaTime, float snapshotInterval);

 private:
  struct Snapshot {
    double time = 0;
    eng::Vec3 point, pointDestination;
    Direction moveDirection = Direction::None;
    std::string ToString() const;
  };
  Snapshot snapshotAt(double time, const Snapshot& now) const;
  std::optional<Common::CyclicBuffer<Snapshot>> _snapshots;
  double _lastSnapshotTime = 0;
  float _outOfSyncTime = 0;
};
}  // namespace Quarnel::GameServer
