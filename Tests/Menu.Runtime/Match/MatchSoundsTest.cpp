#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/SoundManager.h"
#include "Tests/Menu.Runtime/Match/HudWorld.h"

namespace Quarnel::Menu {
struct MatchSoundsTest : testing::Test {
  HudWorld world;
  HudWorld::Player* me = nullptr;
  MatchSoundsTest() {
    world.invite("me");
    world.invite("foe");
    world.start();
    me = &world.watch("me");
    me->hasScreen = true;
    EXPECT_TRUE(world.runUntil([this] { return me->drives(); })) << world.logs();
    world.run(0.5);
  }
  std::vector<eng::Speakers::Played>& played() { return me->engine.service<eng::Speakers>().played; }
  int count(const std::string& clip) {
    return static_cast<int>(std::ranges::count(played(), "Sounds/" + clip, [](const auto& p) { return p.clip.path; }));
  }
  std::string engine() {  // what is heard of its loops, with their volumes
    std::string all;
    for (const auto& p : played())
      if (p.kind == eng::Speakers::Loop && p.playing && p.volume > 0)
        all += fmt::format("{} {}", p.clip.path.substr(std::string("Sounds/").size()), p.volume);
    return all;
  }
};

TEST_F(MatchSoundsTest, TheEngineFollowsTheOwnTank) {
  EXPECT_EQ(engine(), "engine-idle 1");
  world.hold(*me, eng::Key::W);
  world.run(0.6);
  EXPECT_EQ(engine(), "engine-move 1");
  world.server->tank("me")->TankStatus().IsFreezingFromBonus = true;
  world.run(0.2);
  EXPECT_EQ(engine(), "engine-idle 1");
  world.server->tank("me")->TankStatus().IsFreezingFromBonus = false;
  world.run(0.2);
  EXPECT_EQ(count("engine-idle") + count("engine-move"), 2) << "none begins anew";
  me->in([] { GlobalSettings::Instance().SoundVolume = 0.5f; });
  EXPECT_EQ(engine(), "engine-move 0.5");
  me->in([] { GlobalSettings::Instance().SoundMute = true; });
  EXPECT_EQ(engine(), "");
  me->in([] { GlobalSettings::Instance().SoundMute = false; });
  world.server->tank("me")->OnHitDamage(100000000);
  world.run(1);
  EXPECT_EQ(engine(), "");
  EXPECT_EQ(count("lose"), 1);
}

TEST_F(MatchSoundsTest, EverybodyHearsTheRoom) {
  world.server->tank("foe")->TankShooting().Fire();
  world.run(0.2);
  EXPECT_EQ(count("shot"), 1);
  world.server->tank("foe")->OnHitDamage(100000000);
  world.run(1);
  EXPECT_EQ(count("explosion-tank"), 1);
  EXPECT_EQ(count("win"), 1);
  me->in([] { GameSceneSoundPlayer::Instance().PlayOneShot("flag_captured"); });
  EXPECT_EQ(count("flag_captured"), 1);
}

TEST_F(MatchSoundsTest, MusicFadesBeforeTheNextAndGoesOnWhenItPlaysAlready) {
  const auto ask = [&](void (SoundManager::*piece)(), double seconds) {
    me->in([&] { (SoundManager::Instance().*piece)(); });
    world.run(seconds);
  };
  ask(&SoundManager::PlayMatchMusic, 0);
  EXPECT_EQ(count("match-music"), 1) << "nothing has to fade";
  ask(&SoundManager::PlayMenuMusic, 0.3);
  EXPECT_EQ(count("menu-music"), 0);
  ask(&SoundManager::PlayMatchMusic, 1);
  EXPECT_EQ(count("match-music"), 1);
  ask(&SoundManager::PlayMenuMusic, 1);
  ask(&SoundManager::PlayMenuMusic, 1);
  EXPECT_EQ(count("menu-music"), 1);
}

TEST_F(MatchSoundsTest, TheEndOfTheConnectionIsSilent) {
  EXPECT_EQ(engine(), "engine-idle 1");
  const std::size_t before = played().size();
  me->staying.cancel();
  me->in([this] { me->first<GameServer::GameNetworkManager>().StopClient(); });
  world.run(1);
  EXPECT_EQ(engine(), "");
  EXPECT_EQ(played().size(), before);
}
}  // namespace Quarnel::Menu
