/*
 * Checks how a Singleton and a ResourceSingleton are made, kept through scene changes and
 * replaced. Each test writes its scenes as XML into the fixture's folder, has the engine change to
 * them and compares what Instance() answers with what hangs below the engine's root. The two
 * classes at the top serve these tests: one counts its creations, the other also has a template
 * under Prefabs.
 */
#include <gtest/gtest.h>
#include "Common/Singleton.h"
#include "Engine/Scene/Describe.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::Common;

namespace {
class TestClock : public Singleton<TestClock> {
  DESCRIBED(TestClock)
  int value = 0, creations = 0;

 protected:
  void OnCreated() override { ++creations; }
};
CLASS(TestClock, eng::Component) {
  c.field("value", &Self::value).field("dontDestroyOnLoad", &Self::dontDestroyOnLoad);
}
class TestSound : public ResourceSingleton<TestSound> {
  DESCRIBED(TestSound)
  int volume = 0;
};
CLASS(TestSound, eng::Component) { c.field("volume", &Self::volume); }

struct SingletonTest : testing::Test, ResourceFolder {
  // Nobody waits for the change of scene itself, so the two steps have to carry it through before
  // the caller looks at the result.
  void enter(const std::string& scene) {
    engine.changeScene(scene).forget();
    engine.step(0.1);
    engine.step(0.1);
  }
};

TEST_F(SingletonTest, IsMadeOnceAndSurvivesScenes) {
  write("empty.xml", "<object/>");
  TestClock& clock = TestClock::Instance();
  EXPECT_EQ(clock.object().name, "TestClock");
  enter("empty.xml");
  EXPECT_EQ(&TestClock::Instance(), &clock);
  EXPECT_TRUE(clock.active());
  EXPECT_EQ(clock.creations, 1);
}
TEST_F(SingletonTest, TheFirstOfAScenesStaysAndALaterOneEnds) {
  write(
      "scene.xml",
      R"(<object><object name="a" position="3 0"><object name="c" position="1 0"><TestClock value="1"/></object></object></object>)");
  enter("scene.xml");
  TestClock& first = TestClock::Instance();
  EXPECT_EQ(first.value, 1);
  EXPECT_EQ(first.object().parent(), &engine.root());
  // The clock moves from its parent to the root without moving in the world: 3 of the parent and 1
  // of its own make 4.
  EXPECT_EQ(first.object().worldPosition(), eng::Vec3(4, 0));
  enter("scene.xml");
  EXPECT_EQ(&TestClock::Instance(), &first);
  EXPECT_EQ(engine.root().allBelow<TestClock>().size(), 1u);
}
TEST_F(SingletonTest, TakesNothingElseIntoTheNextScene) {
  std::string error;
  engine.log.target = [&](eng::LogLevel, const std::string& text) { error += text; };
  write("scene.xml", R"(<object name="menu"><TestClock/><object name="page"/></object>)");
  write("empty.xml", "<object/>");
  enter("scene.xml");
  // Keeping the clock would keep its whole object, here with the child "page", so it is refused
  // and ends with its scene.
  EXPECT_NE(error.find("menu would survive the scene with all that it holds: give TestClock an object of its own"),
            std::string::npos)
      << error;
  enter("empty.xml");
  EXPECT_TRUE(engine.root().allBelow<TestClock>().empty());
}
TEST_F(SingletonTest, AnswersAfterItsEndUntilThereIsAnother) {
  write("scene.xml", R"(<object><TestClock value="2" dontDestroyOnLoad="no"/></object>)");
  write("empty.xml", "<object/>");
  enter("scene.xml");
  enter("empty.xml");
  for (int i = 0; i < 100; ++i)
    engine.step(1);
  // The ended clock can still be read, even 100 seconds later: it is no longer alive but holds its
  // 2.
  EXPECT_FALSE(TestClock::Instance().alive());
  EXPECT_EQ(TestClock::Instance().value, 2);
  enter("scene.xml");
  EXPECT_TRUE(TestClock::Instance().alive());
}
TEST_F(SingletonTest, OfAResourceIsMadeFromItsTemplate) {
  write("Prefabs/TestSound.xml", R"(<object><TestSound volume="5"/></object>)");
  write("scene.xml", R"(<object><TestSound volume="6"/></object>)");
  TestSound& sound = TestSound::Instance();
  EXPECT_EQ(sound.volume, 5);
  enter("scene.xml");
  EXPECT_EQ(&TestSound::Instance(), &sound);
  EXPECT_EQ(engine.root().allBelow<TestSound>().size(), 2u);  // the second one stays, unknown
  sound.object().destroy();
  engine.step(0.1);
  // The one left in the scene takes over. One made anew from the template would have 5.
  EXPECT_EQ(TestSound::Instance().volume, 6);
}
}  // namespace
