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
    for (auto* image : me.first<GameConnectionStateView>().object().activeBelow<eng::Image>())
      pictures += me.in([&] { return image->sprite() ? image->sprite()->picture : ""; });
    return pictures;
  };
  for (int i = 0; i < 30; ++i) {  // an undisturbed beginning
    world.run(0.1);
    ASSERT_EQ(sign(), "") << i;
  }
  for (int i = 0; i < 2 * 60 + 40; ++i)  // the server hangs
    me.engine.step(1 / 60.0);
  EXPECT_EQ(sign(), "link-lost");
  world.run(0.6);
  EXPECT_EQ(sign(), "link-back");
  world.run(2);
  EXPECT_EQ(sign(), "");
  me.in([] { eng::the<eng::NetClient>().leave(); });
  world.run(0.1);
  EXPECT_EQ(sign(), "link-lost");
  world.run(4);
  EXPECT_EQ(sign(), "");
  world.room().Logic().CompeteGame();
  world.run(0.2);
  me.in([] { eng::the<eng::NetClient>().leave(); });  // as between two matches
  for (int i = 0; i < 30; ++i) {
    world.run(0.1);
    ASSERT_EQ(sign(), "") << i;
  }
}
TEST(GameConnectionStateTest, ASignTellsThatTheServerWasNeverReached) {
  HudWorld world;
  world.start();
  auto& me = world.playOnScreen("me");
  me.staying.cancel();
  me.in([&] { me.first<GameServer::GameNetworkManager>().StopClient(); });
  auto& view = me.first<GameConnectionStateView>();
  const auto seen = [&] { return view.object().activeBelow<eng::Image>().size(); };
  world.run(0.9);
  EXPECT_EQ(seen(), 0u);
  me.in([&] { view.setEnabled(false); });
  world.run(0.5);
  me.in([&] { view.setEnabled(true); });  // its second begins anew
  world.run(0.9);
  EXPECT_EQ(seen(), 0u);
  world.run(0.7);
  EXPECT_EQ(seen(), 1u);
}
}  // namespace Quarnel::Menu
