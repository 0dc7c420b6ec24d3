#include <gtest/gtest.h>
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"
#include "Menu.Runtime/Match/Tanks/TrackSpriteRenderer.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::Menu {
struct VisualsTest : testing::Test {
  eng::Engine engine{GameServer::MatchWorld::library(eng::Library::Client)};
  eng::Context::Scope scope{engine};
  AnimationSpriteFrames& frames() { return *engine.make("match/effects/Frames.xml").get<AnimationSpriteFrames>(); }
  static std::string shown(const AnimationSpriteFrames& animation) {  // "3 at 50%, 4 at 50%"
    const auto of = [](const eng::SceneObject& object) {
      const auto& renderer = *object.get<eng::SpriteRenderer>();
      return fmt::format("{} at {:.0f}%", renderer.sprite->picture, renderer.colour.a / 2.55);
    };
    return of(animation.object()) + ", " + of(*animation.object().find("Next"));
  }
};

TEST_F(VisualsTest, FramesBlendIntoOneAnother) {
  using Mode = AnimationSpriteFrames::RenderingMode;
  struct Case {
    Mode mode;
    bool loop;
    float at;
    const char* shown;
    float duration;
  };
  const Case cases[] = {{Mode::FirstFadeSecondFade, false, 0.45f, "1 at 50%, 2 at 50%", 1.2f},
                        {Mode::FirstOpaqueSecondFade, false, 0.45f, "1 at 100%, 2 at 50%", 1.2f},
                        {Mode::FirstOnly, false, 0.45f, "1 at 100%, 2 at 0%", 1.2f},
                        {Mode::FirstOpaqueSecondFade, true, 1.35f, "4 at 100%, 0 at 50%", 1.5f},
                        {Mode::FirstOnly, false, 99, "4 at 100%, 0 at 0%", 1.2f}};
  for (const Case& c : cases) {
    AnimationSpriteFrames& animation = frames();
    for (int i = 0; i < 5; ++i)
      animation.frames.sprites.push_back(std::make_shared<eng::Sprite>(eng::Sprite{.picture = std::to_string(i)}));
    animation.delay = 0.3f;
    animation.loop = c.loop;
    animation.renderingMode = c.mode;
    EXPECT_FLOAT_EQ(animation.Duration(), c.duration);
    animation.SetPosition(c.at);
    EXPECT_EQ(shown(animation), c.shown);
  }
}

TEST_F(VisualsTest, AnAnimationTellsItsEndAndMayBePlayedAnewThen) {
  AnimationSpriteFrames& animation = frames();
  animation.frames.sprites.resize(3);
  animation.delay = 0.1f;
  int rounds = 0, once = 0;
  animation.whileAlive().on(animation.onComplete, [&](const auto&) { ++rounds; });
  animation.Play([&] {
    if (++once == 1)
      animation.Play([&] { ++once; });
  });
  for (int i = 0; i < 30; ++i)
    engine.step(0.02);
  EXPECT_EQ(rounds, 2);
  EXPECT_EQ(once, 2);
  EXPECT_FALSE(animation.enabled());
  animation.loop = true;
  animation.Play([&] { ++once; });
  for (int i = 0; i < 50; ++i)
    engine.step(0.02);
  EXPECT_EQ(rounds, 5);
  EXPECT_EQ(once, 3);
  animation.frames.sprites.resize(1);  // has no duration
  animation.Play();
  engine.step(0.02);
  EXPECT_EQ(rounds, 6);
}
}  // namespace Quarnel::Menu
