#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
TEST(BotMatchTest, BotsFightToTheEnd) {
  MatchWorld world;
  for (const char* id : {"a", "b", "c"})
    world.invite(id).bot = true;
  world.start();
  EXPECT_TRUE(world.runUntil([&] { return world.room().Logic().IsComplete(); }, 200)) << world.logs();
  EXPECT_EQ(world.server->errors, "");
}
}  // namespace Quarnel::GameServer
