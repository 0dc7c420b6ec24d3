// One match of bots alone on a map of the game, with a watch that none of them gets stuck.
#pragma once
#include "Engine/Base/TypeName.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Ai/TankAIManager.h"
#include "GameServer/Ai/TankAIUtils.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
// "RepeatAITask CompositeAITask HitTriggerTaskStack ...": the tasks of a bot that run, each inside the one before.
inline std::string runningTasks(const AITask& task) {
  const std::string name = eng::typeName(typeid(task));
  const AITask* child = task.Child();
  // Cuts off the namespace; a name without a colon stays whole, as npos + 1 is 0. The recursion
  // ends at the task that has no child.
  return name.substr(name.rfind(':') + 1) + (child ? " " + runningTasks(*child) : "");
}

// Keeps two clocks for each tank, idle and pressing, and reports when one of them runs too long.
// look is meant to be called after each step, because a change is found by comparing with the
// previous call.
class BotWatch {
 public:
  std::vector<std::string> stuck;  // one line for each time

  void look(NetworkTank& tank) {
    Seen& seen = _seen[&tank];
    const double now = eng::Context::current().clock.time;
    const NetworkTankStatus& status = tank.TankStatus();
    NetworkTankMoving& moving = tank.TankMoving();
    const eng::Vec3 position = tank.object().worldPosition();
    const int shots = tank.TankShooting().ShotCounter();
    const bool mayMove = status.MayDrive();
    const bool moved = !(position == seen.position);
    const bool lies = moving.OverlappedCount() == 16;  // in ambush
    // A sign of life restarts the idle clock: moving, turning or shooting. A tank that may not
    // drive is excused too.
    if (!mayMove || moved || lies || moving.ViewDirection() != seen.view || shots != seen.shots)
      seen.idleSince = now;
    // Turning and shooting don't count here: a tank may do both and still push against something
    // that will not give way.
    if (!mayMove || moved || !pressesInVain(tank))
      seen.pressesSince = now;
    seen.position = position;
    seen.view = moving.ViewDirection();
    seen.shots = shots;
    if (now - seen.idleSince > 10)
      report(tank, "idle", seen);
    else if (now - seen.pressesSince > 2)
      report(tank, "pressing", seen);
  }

 private:
  struct Seen {
    eng::Vec3 position;
    Direction view = Direction::None;
    int shots = 0;
    double idleSince = 0, pressesSince = 0;
  };
  static bool pressesInVain(const NetworkTank& tank) {
    const Direction way = tank.TankMoving().TargetMoveDirection();
    const MapTile* wall = nullptr;
    if (way == Direction::None || tank.TankMoving().IsCanMove(way))
      return false;
    // Called for what it puts into wall; the result is not needed. A wall found here means that a
    // shot may clear the way, so waiting before it is not in vain, nor is it with an enemy close
    // ahead.
    tank.TankMoving().IsCanMoveAfterShot(tank.GridPoint(), way, wall);
    return !wall && !TankAIUtils::FindNearEnemyAtDirection(tank, way, 4);
  }
  void report(NetworkTank& tank, const char* what, Seen& seen) {
    const Point at = tank.GridPoint();
    stuck.push_back(fmt::format("{:.0f} s: {} {} at {} {} looks {}, wants {}: {}", seen.idleSince, tank.PlayerId(),
                                what, at.x, at.y, static_cast<int>(seen.view),
                                static_cast<int>(tank.TankMoving().TargetMoveDirection()),
                                runningTasks(tank.object().get<TankAIManager>()->TaskStack())));
    // Both clocks start again, so a bot that stays stuck gives a new line after another 10 or 2
    // seconds rather than one for each step.
    seen.idleSince = seen.pressesSince = eng::Context::current().clock.time;
  }
  std::map<NetworkTank*, Seen> _seen;
};

struct BotMatch {
  MatchWorld world;
  BotWatch watch;
  double seconds = 0;

  explicit BotMatch(const GeneratedRoom& room, std::uint64_t seed = 1) {
    world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
    {
      // The request is worked out with a map service at hand, before the world has started. This
      // context lives only for that and is gone when the match begins.
      eng::Context context;
      eng::Context::Scope scope(context);
      context.provide<IMapInstanceService>(world.maps());
      world.request = room.Request();
    }
    world.request.RoomTimings = room.roomTimings.value_or(RoomTimings{0, 3, 75});
    // Has to be set before start, like the request and its timings.
    world.seed = seed;
    world.start();
  }
  bool playToEnd(double most) {
    NetworkRoomLogic& logic = world.room().Logic();
    // Fetched once, so the tanks have to last for the whole match.
    const auto tanks = world.room().TanksInMap().Tanks();
    // The limit is in seconds of the game, not of real time. The count is kept in the member, so a
    // second call goes on from where the first stopped.
    for (; !logic.IsComplete() && seconds < most; seconds += 1 / 60.0) {
      world.server->engine.step(1 / 60.0);
      for (NetworkTank* tank : tanks)
        watch.look(*tank);
    }
    // False means that the time ran out first.
    return logic.IsComplete();
  }
};
}  // namespace Quarnel::GameServer
