#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Input/MoveJoystick.h"
#include "Tests/Menu.Runtime/Match/Hud/HudWorld.h"

namespace Quarnel::Menu {
TEST(SteeringTest, AStickTellsWhereToDrive) {
  using enum GameAction;
  const std::pair<eng::Vec2, std::optional<GameAction>> cases[] = {
      {{10, 0}, {}},        {{0, -10}, {}},      {{11, 0}, MoveRight},   {{-12, 12}, MoveLeft},
      {{5, -30}, MoveDown}, {{-29, 30}, MoveUp}, {{12, -12}, MoveRight}, {{500, -501}, MoveDown}};
  for (const auto& [pull, action] : cases)
    EXPECT_EQ(MoveJoystick::PositionToAction(pull, 10), action) << pull.x << " " << pull.y;
}

struct KeyboardSteeringTest : testing::Test {
  HudWorld world;
  HudWorld::Player* me = nullptr;
  KeyboardSteeringTest() {
    world.invite("me");
    world.invite("foe");
    world.start();
    me = &world.playOnScreen("me");
    EXPECT_TRUE(world.runUntil([this] { return me->drives(); })) << world.logs();
    world.run(1);
  }
};

TEST_F(KeyboardSteeringTest, HeldKeysDriveAndFire) {
  auto& tank = *world.server->tank("me");
  tank.TeleportAt(GameServer::Point{30, 30});
  world.run(0.5);
  const eng::Vec3 from = tank.object().worldPosition();
  world.hold(*me, eng::Key::W);
  world.hold(*me, eng::Key::Space);
  world.run(1.5);
  EXPECT_GT(tank.object().worldPosition().y, from.y + 1);
  world.release(*me, eng::Key::W);
  world.hold(*me, eng::Key::RightArrow);
  world.run(1.5);
  EXPECT_GT(tank.object().worldPosition().x, from.x + 1);
  world.release(*me, eng::Key::RightArrow);
  world.run(1);
  const eng::Vec3 stopped = tank.object().worldPosition();
  world.run(1);
  EXPECT_EQ(tank.object().worldPosition(), stopped);
}
}  // namespace Quarnel::Menu
