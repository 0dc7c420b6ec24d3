#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
struct DrivingTest : MatchWorld, testing::Test {
  DrivingTest() {
    invite("a");
    invite("b");
  }
  // Drives with keys that change now and then, and reports the largest step that each player saw.
  struct Seen {
    float largestStep = 0, largestGap = 0;  // the gap to the server's tank, when all have stopped
  };
  Seen drive(double seconds) {
    start();
    auto &a = join("a"), &b = join("b");
    EXPECT_TRUE(runUntil([&] { return a.drives() && b.drives(); })) << logs();
    server->tank("a")->TeleportAt(Point{20, 20});
    server->tank("b")->TeleportAt(Point{50, 50});
    run(1);
    eng::Random random(5);
    Seen seen;
    std::vector<eng::Vec3> before;
    for (int frame = 0; frame < seconds * 60; ++frame) {
      if (frame % 40 == 0) {
        const int direction = random.below(6);  // two of them: it stands
        a.keys = {false, direction == 0, direction == 1, direction == 2, direction == 3};
      }
      run(1 / 60.0);
      const std::vector now{a.own()->object().worldPosition(), b.tank("a")->object().worldPosition()};
      for (std::size_t i = 0; i < before.size(); ++i)
        seen.largestStep = std::max(seen.largestStep, (now[i] - before[i]).length());
      before = now;
    }
    a.keys = {};
    run(2);
    for (auto* tank : {a.own(), b.tank("a")})
      seen.largestGap = std::max(
          seen.largestGap, (tank->object().worldPosition() - server->tank("a")->object().worldPosition()).length());
    return seen;
  }
};
constexpr float kFrameStep = 1 / 60.0f / 0.16f;  // of a tank of speed 100: 0.16 seconds a cell

TEST_F(DrivingTest, OnAGoodLine) {
  const Seen seen = drive(20);
  EXPECT_LT(seen.largestStep, 2 * kFrameStep);
  EXPECT_LT(seen.largestGap, 0.01f);
}
TEST_F(DrivingTest, OnABadLine) {
  memory.line() = {.delay = 0.05, .jitter = 0.03, .loss = 0.02};  // each way
  const Seen seen = drive(30);
  EXPECT_LT(seen.largestStep, 2 * kFrameStep);
  EXPECT_LT(seen.largestGap, 0.01f);
}
TEST_F(DrivingTest, ASlowServerStopsTanksAtTheWallAsWell) {
  for (auto& row : rows)
    row[20] = '#';
  for (const double frame : {1 / 60.0, 1 / 15.0, 1 / 7.0, 1.0}) {
    start();
    run(0.1);
    NetworkTank& tank = *server->tank("a");
    tank.SetCharacteristics({.Speed = 130'000});
    tank.TeleportAt(Point{17, 10});
    for (double t = 0; t < 4; t += frame) {
      tank.TankMoving().SetDirectionMove(Direction::Right);
      server->engine.step(frame);
    }
    EXPECT_NEAR(tank.object().worldPosition().x, 18, 0.01) << frame;
    onServer.reset();
  }
}
TEST_F(DrivingTest, TanksBlockOneAnother) {
  start();
  run(0.1);
  NetworkTank &a = *server->tank("a"), &b = *server->tank("b");
  a.TeleportAt(Point{10, 10});
  b.TeleportAt(Point{18, 10});
  const auto press = [&](bool right) {
    for (int i = 0; i < 180; ++i) {
      a.TankMoving().SetDirectionMove(right ? Direction::Right : Direction::Left);
      run(1 / 60.0);
    }
  };
  press(true);
  EXPECT_EQ(a.GridPoint(), (Point{14, 10}));
  b.TeleportAt(Point{13, 10});  // half inside it, as after a resurrection: both may leave, but not through the other
  a.TankMoving().SetDirectionMove(Direction::Left);
  run(1);
  EXPECT_EQ(a.GridPoint(), (Point{14, 10}));
  press(true);
  EXPECT_GT(a.GridPoint().x, 20);
}
}  // namespace Quarnel::GameServer
