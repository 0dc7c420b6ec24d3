#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Hud/FinishMatchView.h"
#include "Menu.Runtime/Match/Hud/KillLogView.h"
#include "Tests/Menu.Runtime/Match/HudWorld.h"

namespace Quarnel::Menu {
struct WhoKillMeTest : testing::Test {
  struct Hit final : GameServer::IDamageHitHandle {
    GameServer::NetworkTank* owner;
    GameServer::WeaponType weapon;
    Hit(GameServer::NetworkTank* owner, GameServer::WeaponType weapon) : owner(owner), weapon(weapon) {}
    bool ConsiderDamageModifiers() const override { return false; }
    GameServer::NetworkTank* TankOwner() const override { return owner; }
    std::optional<float> CalculateDamage(GameServer::NetworkTank*, GameServer::NetworkTank&) const override {
      return 1;
    }
    eng::NetObjectRef Weapon() const override { return {}; }
    GameServer::WeaponType WeaponType() const override { return weapon; }
  };
  HudWorld world;
  HudWorld::Player* me = nullptr;
  void start(GameServer::MatchModeType mode) {
    world.request.modeType = mode;
    world.playOn("Team_01");
    const int team = mode == GameServer::MatchModeType::Deathmatch ? 0 : 1;
    world.invite("me", team);
    world.invite("foe", 2 * team);
    world.invite("other", 2 * team);
    for (auto& player : world.request.players)
      player.tank->urlToImageTank = "resources://images/tanks/generated/common/2220/half.png";
    world.request.players.back().tank->urlToImageTank = "resources://images/tanks/missing.png";  // of "other"
    world.start();
    me = &world.watch("me");
    me->hasScreen = true;
    ASSERT_TRUE(world.runUntil([&] { return me->drives(); })) << world.logs();
    world.run(4);
  }
  void kill(const char* id, const char* killer, GameServer::WeaponType weapon) {
    Hit hit(killer ? world.server->tank(killer) : nullptr, weapon);
    world.server->tank(id)->OnPreDeath(&hit);
    world.run(0.7);
  }
  bool seesPictureOf(const char* name) {
    const auto* image = me->first<KillLogView>().object().find(name)->get<eng::Image>();
    return image->enabled() && image->sprite();
  }
  std::string card() {  // what it says, if it is seen
    const auto* view = me->engine.first<KillLogView>();
    if (!view)
      return "";
    std::string text;
    for (const auto* label : view->object().activeBelow<eng::Label>())
      text += label->text() + " ";
    for (const auto* image : view->object().activeBelow<eng::Image>())
      text += image->object().name == "weapon" ? image->picture() : "";
    return text;
  }
};

TEST_F(WhoKillMeTest, TellsItUntilTheTankComesBack) {
  start(GameServer::MatchModeType::CaptureFlag);
  kill("other", "me", GameServer::WeaponType::Bullet);
  EXPECT_EQ(card(), "");
  kill("me", "foe", GameServer::WeaponType::Bomb);
  EXPECT_EQ(card(), "foe me bonus-bomb");
  EXPECT_TRUE(seesPictureOf("killer"));
  HudWorld::save(*me, "killed");
  ASSERT_TRUE(world.runUntil([&] { return !me->own()->TankStatus().isDead(); }));
  world.run(0.7);
  EXPECT_EQ(card(), "");
  kill("me", nullptr, GameServer::WeaponType::DeathZone);
  EXPECT_EQ(card(), "Death zone me ");
  ASSERT_TRUE(world.runUntil([&] { return !me->own()->TankStatus().isDead(); }));
  world.run(0.7);
  kill("me", "other", GameServer::WeaponType::Bullet);
  EXPECT_EQ(card(), "other me ");
  EXPECT_FALSE(seesPictureOf("killer"));  // rather none than that of the one before
  EXPECT_TRUE(seesPictureOf("victim"));
  world.server->first<GameServer::RoomManagerServer>().CloseRoomAsync("room", "test").forget();
  world.run(3);  // until the server has said that there is no other match
  EXPECT_EQ(card(), "");
}

TEST_F(WhoKillMeTest, TheBannerTellsTheResultAndWaitsForThePlayer) {
  start(GameServer::MatchModeType::Deathmatch);
  auto& banner = me->first<FinishMatchView>();
  eng::Subscriptions following;
  int left = 0;
  following.on(banner.OnQuit, [&] { ++left; });
  EXPECT_FALSE(banner.object().find("finish")->active());
  kill("foe", "me", GameServer::WeaponType::Bullet);
  EXPECT_FALSE(banner.object().find("finish")->active());
  kill("other", "me", GameServer::WeaponType::Bullet);
  world.run(1);
  HudWorld::save(*me, "victory");
  EXPECT_TRUE(banner.object().find("finish/result/victory")->active());
  EXPECT_FALSE(banner.object().find("finish/result/defeat")->active());
  const auto* next = banner.object().find("finish")->getBelow<eng::Button>();
  const eng::Vec2 at = me->in([&] { return next->layout().toScreen(next->layout().rect().centre()); });
  HudWorld::put(*me, {.kind = eng::InputEvent::PointerDown, .at = at});
  HudWorld::put(*me, {.kind = eng::InputEvent::PointerUp, .at = at});
  world.run(0.1);
  EXPECT_EQ(left, 1);
}
}  // namespace Quarnel::Menu
