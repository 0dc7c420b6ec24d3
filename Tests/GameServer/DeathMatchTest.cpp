#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
TEST(DeathMatchTest, TwoPlayersFightToTheEnd) {
  MatchWorld world;
  world.invite("a");
  world.invite("b");
  world.start();
  auto &a = world.join("a"), &b = world.join("b");
  ASSERT_TRUE(world.runUntil([&] { return a.drives() && b.drives(); })) << world.logs();
  NetworkTank *serverA = world.server->tank("a"), *serverB = world.server->tank("b");
  serverA->TeleportAt(Point{10, 10});
  serverB->TeleportAt(Point{10, 20});
  world.run(1);
  EXPECT_EQ(a.own()->GridPoint(), (Point{10, 10}));
  EXPECT_EQ(a.tank("b")->GridPoint(), (Point{10, 20}));

  a.keys.moveDown = true;  // turns towards b
  world.run(0.1);
  a.keys = {.fire = true};
  ASSERT_TRUE(world.runUntil([&] { return world.room().Logic().IsComplete(); }, 30)) << world.logs();
  world.run(0.5);
  EXPECT_EQ(serverA->TankStatus().position(), 1);
  EXPECT_EQ(serverB->TankStatus().position(), 2);
  EXPECT_EQ(b.own()->TankStatus().position(), 2);
  EXPECT_TRUE(b.own()->TankStatus().isDead());
  EXPECT_EQ(a.own()->TankStatus().kills(), 1);
  EXPECT_TRUE(a.first<NetworkRoom>().Logic().IsComplete());
  world.run(31);
  EXPECT_TRUE(world.server->first<RoomManager>().GetRooms().empty());
  EXPECT_EQ(a.engine.first<NetworkRoom>(), nullptr);
}
}  // namespace Quarnel::GameServer
