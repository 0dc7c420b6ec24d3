#include <gtest/gtest.h>
#include "Tests/Menu.Runtime/Match/Field/FieldWorld.h"

namespace Quarnel::Menu {
TEST(FieldPictureTest, AFightOnAMapOfTheGame) {
  FieldWorld world;
  world.playOn("Map_01");
  for (const char* id : {"me", "Marten", "Quiet Oak", "Bolt", "ladybird_7", "OldRustyKettle16"})
    world.invite(id);
  const char* images[] = {"common/2220",  "common/21111", "common/25301",
                          "common/11532", "rare/103000",  "legendary/200000"};
  for (std::size_t i = 0; i < 6; ++i)
    world.request.players[i].tank->urlToImageTank =
        std::string("resources://images/tanks/generated/") + images[i] + "/half.png";
  world.start();
  auto& me = world.watch("me");
  ASSERT_TRUE(world.runUntil([&] { return me.drives(); })) << world.logs();
  world.run(0.5);
  FieldWorld::save(me, "start");

  const auto put = [&](const char* id, int x, int y, GameServer::Direction view) {
    auto& tank = *world.server->tank(id);
    tank.TeleportAt(GameServer::Point{x, y});
    tank.TankMoving().SetViewDirection(view);
  };
  using enum GameServer::Direction;
  put("me", 32, 40, Up);
  put("Marten", 32, 15, Down);
  put("Quiet Oak", 12, 52, Right);
  put("Bolt", 26, 52, Left);
  put("ladybird_7", 50, 40, Down);
  put("OldRustyKettle16", 10, 28, Up);
  world.run(1);
  for (const char* id : {"me", "Marten", "Quiet Oak"})
    world.server->tank(id)->TankShooting().Fire();
  world.run(0.1);
  FieldWorld::save(me, "shot");
  world.run(0.4);
  world.server->tank("ladybird_7")->OnHitDamage(12345);
  world.server->tank("Bolt")->OnHitDamage(100000000);
  world.run(0.3);
  FieldWorld::save(me, "fight");
  FieldWorld::save(me, "fight-small", 1280, 720);
}
}  // namespace Quarnel::Menu
