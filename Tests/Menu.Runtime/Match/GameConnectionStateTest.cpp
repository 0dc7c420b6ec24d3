#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Hud/GameConnectionStateView.h"
#include "Tests/Menu.Runtime/Match/HudWorld.h"

namespace Quarnel::Menu {
TEST(GameConnectionStateTest, ASignTellsThatNothingComesFromTheServer) {
  HudWorld world;
  world.invite("me");
  world.invite("foe");
  world.start();
  auto& me = world.playOnScreen("me");
  const auto sign = [&] {
    std::string pictures;
    for (auto* image : me.first<GameConnectionStateView>().object().allBelow<eng::Image>(false))
      pictures += me.in([&] { return image->sprite() ? image->sprite()->picture : ""; });
    return pictures;
  };
  world.run(0.6);
  EXPECT_EQ(sign(), "link-lost");
  world.run(1);
  EXPECT_EQ(sign(), "link-back");
  world.run(2);
  EXPECT_EQ(sign(), "");
  for (int i = 0; i < 2 * 60 + 40; ++i)  // the server hangs
    me.engine.step(1 / 60.0);
  EXPECT_EQ(sign(), "link-lost");
  world.run(0.6);
  EXPECT_EQ(sign(), "link-back");
}
}  // namespace Quarnel::Menu
