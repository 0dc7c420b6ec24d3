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
}
}  // namespace Quarnel::Menu
