// When the hooks of components run, and what references say.
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Tests/Engine/Scene/SceneFixture.h"

namespace {
// One string gathers the notes of the whole file, so a test has to start with it empty, and an
// expected text covers what happened since the last take().
std::string seen;  // what the noting components of the running test have done

// A hook adds the word, its own letter and a space, so "pc " means created() on the component
// whose word is p, and the order of the notes is the order of the calls.
class Noting : public eng::Component {
  DESCRIBED(Noting)
  std::string word = "?";
  bool replaces = false;  // switches itself off and on in its first update

 protected:
  void created() override { note('c'); }
  void becameActive() override { note('a'); }
  void started() override { note('s'); }
  void update() override {
    note('u');
    // The flag is cleared before the switching, so later updates leave the object alone. Both
    // hooks set off here run inside update(), which is why their notes follow its 'u' directly.
    if (std::exchange(replaces, false)) {
      object().setActive(false);
      object().setActive(true);
    }
  }
  void lateUpdate() override { note('l'); }
  void becameInactive() override { note('i'); }
  void destroyed() override { note('d'); }
  void reused() override { note('r'); }

 private:
  void note(char hook) { seen += word + hook + " "; }
};
CLASS(Noting, eng::Component) { c.field("word", &Self::word).field("replaces", &Self::replaces); }

class Waiting : public eng::Component {
  DESCRIBED(Waiting)
  int value = 1;
  // Reads the member after the wait, not before, so the component's memory has to be there when
  // the delay ends, even if the component was destroyed meanwhile.
  eng::Task<int> waitThenRead(double seconds) {
    co_await eng::delay(seconds);
    co_return value;
  }
  eng::Task<> waitLong() {
    try {
      co_await eng::delay(1000);
    } catch (const eng::Cancelled&) {
      // Noted and then thrown on, so that the routine still ends as a cancelled one.
      seen += "cancelled ";
      throw;
    }
  }
  // run() ties the routine to the component, whose end cancels it. A task that the caller holds,
  // as from waitThenRead(), goes on.
  void keepWaiting() { run(waitLong()); }
  void fail() { throw std::runtime_error("on purpose"); }

 protected:
  // Counts the updates from 1, so one frame makes it 2. A negative value makes the hook throw
  // instead.
  void update() override {
    if (value < 0)
      fail();
    ++value;
  }
};
CLASS(Waiting, eng::Component) {}

// While its own object dies, it saves the first child of from, makes a new object below the dying
// one and destroys from.
class Rescuing : public eng::Component {
  DESCRIBED(Rescuing)
  eng::Ref<eng::SceneObject> from, to;
  bool early = false;  // when it becomes inactive

 protected:
  // The flag picks one of the two hooks, so in the test the rescue runs once; a second one would
  // find from destroyed already.
  void becameInactive() override { early ? rescue() : void(); }
  void destroyed() override { early ? void() : rescue(); }

 private:
  void rescue() {
    // The child has to move before from is destroyed, or it would go down with it.
    from->firstChild()->setParent(*to);
    // The word is set after add() has returned, so created() and becameActive() still note '?',
    // and the later hooks note 'late'.
    eng::Engine::current().makeEmpty("late", &object()).add<Noting>().word = "late";
    from->destroyAtOnce();
  }
};
CLASS(Rescuing, eng::Component) {}

struct LifeTest : SceneTest {
  LifeTest() { seen.clear(); }
  // Returns the notes and empties them, so that the next expectation sees new ones alone.
  std::string take() { return std::exchange(seen, {}); }
};

TEST_F(LifeTest, HooksRunInTheirOrder) {
  write("a.xml", "<object><Noting word='p'/><object><Noting word='k'/></object></object>");
  eng::Engine engine(library());
  eng::Context::Scope scope(engine);
  auto& a = engine.make("a.xml");
  // Creation goes from the children up, so a parent finds them created; activation goes from the
  // parent down.
  EXPECT_EQ(take(), "kc pc pa ka ");
  engine.step(0.1);
  // Both components start before the first update, and both updates come before the first late
  // update.
  EXPECT_EQ(take(), "ps ks pu ku pl kl ");
  a.firstChild()->setActive(false);
  a.firstChild()->setActive(true);
  // Switching tells the hooks at once, and the next frame brings no second 's'.
  EXPECT_EQ(take(), "ki ka ");
  eng::Ref<eng::SceneObject> child = a.firstChild();
  // destroy() leaves the object alive until the step: the reference is still true, and both
  // objects get one more frame. The child was destroyed on its own and with its parent, yet hears
  // of its end once.
  a.firstChild()->destroy();
  a.destroy();
  EXPECT_TRUE(child);
  engine.step(0.1);
  EXPECT_EQ(take(), "pu ku pl kl pi ki pd kd ");
  EXPECT_FALSE(child);
  EXPECT_EQ(child->name, "");  // still readable
  // 31 seconds is longer than the memory of the dead is kept here; from then on the reference
  // throws.
  engine.step(31);
  EXPECT_THROW((void)child->name, std::logic_error);
}
TEST_F(LifeTest, WhatAHookTakesAwayFromTheDyingLivesOn) {
  write("a.xml", "<object><Rescuing/><object name='from'><object><Noting word='k'/></object></object></object>");
  for (const bool early : {true, false}) {
    eng::Engine engine(library());
    eng::Context::Scope scope(engine);
    auto &a = engine.make("a.xml"), &pool = engine.makeEmpty("pool");
    auto& rescuing = *a.get<Rescuing>();
    rescuing.from = a.find("from");
    rescuing.to = &pool;
    rescuing.early = early;
    engine.step(0.1);
    take();
    a.destroy();
    engine.step(0.1);
    // Early, k leaves before its own turn to become inactive, so it notes neither 'i' nor 'a'.
    // Late, it has become inactive with the tree, and becomes active again below the pool.
    EXPECT_EQ(take(), early ? "ku kl ?c ?a latei lated " : "ku kl ki ?c ?a ka latei lated ");
    engine.step(31);
    engine.step(0.1);
    // The long step frees the dead, and k has to get its updates in that frame and the next.
    EXPECT_EQ(take(), "ku kl ku kl ");
    ASSERT_EQ(pool.children().size(), 1u);
    EXPECT_TRUE(pool.firstChild()->alive());
  }
}
TEST_F(LifeTest, WhatIsActivatedDuringTheUpdatesJoinsThemInTheNextFrame) {
  write("a.xml", "<object><Noting word='a' replaces='yes'/></object>");
  eng::Engine engine(library());
  engine.make("a.xml");
  take();
  engine.step(0.1);
  // There is no 'al': by becoming active again the component has left this frame's round and joins
  // the next one.
  EXPECT_EQ(take(), "as au ai aa ");
  engine.step(0.1);
  EXPECT_EQ(take(), "au al ");
}
TEST_F(LifeTest, ARestingComponentHasNoUpdatesUntilItIsWoken) {
  write("a.xml", "<object><Noting word='a'/></object>");
  eng::Engine engine(library());
  eng::Context::Scope scope(engine);
  auto& noting = *engine.make("a.xml").get<Noting>();
  engine.step(0.1);
  noting.rest();
  take();
  engine.step(0.1);
  engine.step(0.1);
  EXPECT_EQ(take(), "");
  // Waking twice with a rest between must not enter the component twice, which would show as "au
  // au al al ".
  noting.wake();
  noting.rest();
  noting.wake();
  engine.step(0.1);
  EXPECT_EQ(take(), "au al ");
  noting.rest();
  // Switching a resting component off and on wakes it too, without a call of wake().
  noting.setEnabled(false);
  noting.setEnabled(true);
  engine.step(0.1);
  EXPECT_EQ(take(), "ai aa au al ");
}
TEST_F(LifeTest, ARoutineReadsItsComponentAfterTheEnd) {
  write("a.xml", "<object><Waiting/></object>");
  eng::Engine engine(library());
  eng::Context::Scope scope(engine);
  auto& a = engine.make("a.xml");
  auto* waiting = a.get<Waiting>();
  // The test holds this task, so the end of the component doesn't cancel it. The clock stands at
  // 1, 51 and 101 after the steps, so the delay of 100 ends in the last one.
  eng::Task<int> value = waiting->waitThenRead(100);
  waiting->keepWaiting();
  a.destroy();
  engine.step(1);
  EXPECT_EQ(take(), "cancelled ");
  engine.step(50);
  EXPECT_TRUE(value.running());
  engine.step(50);
  // The one update in the frame of the destruction made it 2.
  EXPECT_EQ(value.state()->value, 2);
}
TEST_F(LifeTest, APooledInstanceStartsANewLifeWithItsFirstReferences) {
  write("a.xml", "<object><Noting word='a'/><Waiting/></object>");
  eng::Engine engine(library());
  eng::Context::Scope scope(engine);
  auto& a = engine.make("a.xml");
  a.get<Waiting>()->keepWaiting();
  eng::Ref<eng::SceneObject> before = &a;
  take();
  engine.endUse(a);
  // The end of use switches the instance off and cancels its routines, but notes no 'd', as the
  // instance is kept.
  EXPECT_EQ(take(), "ai cancelled ");
  EXPECT_FALSE(before);
  ASSERT_TRUE(engine.isReusable(a));
  engine.beginUse(a);
  // beginUse() is followed by an activation by hand; the instance notes 'r' where a new one would
  // note 'c'.
  a.setActive(true);
  EXPECT_EQ(take(), "ar aa ");
  // An instance that has lost one of its components must not be used again.
  a.get<Noting>()->remove();
  engine.step(0.1);
  EXPECT_FALSE(engine.isReusable(a));
  EXPECT_FALSE(a.get<Noting>());
}
TEST_F(LifeTest, AComponentThatThrowsLeavesTheOthersAlone) {
  write("a.xml", "<object name='broken'><Waiting/><Noting word='a'/></object>");
  eng::Engine engine(library());
  std::string log;
  engine.log.target = [&](eng::LogLevel, const std::string& line) { log += line + "\n"; };
  // Waiting stands before Noting in the template, so its error comes first and would keep Noting
  // from its update if the engine didn't catch it hook by hook.
  engine.make("a.xml").get<Waiting>()->value = -1;
  take();
  engine.step(0.1);
  EXPECT_EQ(log, "Waiting.update on 'broken': on purpose\n");
  EXPECT_EQ(take(), "as au al ");
}
TEST_F(LifeTest, AChangeOfTheSceneSparesWhatIsBelowTheRoot) {
  write("scenes/1_Menu.xml", "<object><Noting word='menu'/></object>");
  write("scenes/Game.xml", "<object><Noting word='game'/></object>");
  eng::Engine engine(library());
  eng::Context::Scope scope(engine);
  engine.changeScene("scenes/1_Menu.xml").forget();
  engine.step(0.1);
  EXPECT_EQ(engine.sceneName(), "1_Menu");
  // Made directly below the root, outside the scene, so the change must leave it in place.
  engine.make("scenes/Game.xml", &engine.root()).name = "stays";
  take();
  eng::Task<> changed = engine.changeScene("scenes/Game.xml");
  EXPECT_TRUE(changed.running());
  engine.step(0);
  EXPECT_FALSE(changed.running());
  // The frame runs to its end with the old scene, which is then destroyed before the new one is
  // created. The first "games" and its updates belong to the object that stays.
  EXPECT_EQ(take(), "menus games menuu gameu menul gamel menui menud gamec gamea ");
  EXPECT_TRUE(engine.root().find("stays"));
  EXPECT_THROW(engine.changeScene("scenes/None.xml").forget(), eng::TemplateError);
}
TEST_F(LifeTest, TransformsAndParents) {
  eng::Engine engine;
  eng::Context::Scope scope(engine);
  auto &a = engine.makeEmpty("a"), &b = engine.makeEmpty("b", &a), &other = engine.makeEmpty("other");
  a.position = {10, 0};
  a.angle = 90;
  a.scale = {2, 2};
  b.position = {1, 0, 3};
  // b's (1, 0) is doubled to (2, 0), turned by 90 degrees to (0, 2) and moved by (10, 0), which
  // gives (10, 2).
  EXPECT_NEAR(b.worldPosition().x, 10, 1e-5);
  EXPECT_NEAR(b.worldPosition().y, 2, 1e-5);
  other.position = {5, 5};
  b.setParent(other, eng::Keep::World);
  // To stay at (10, 2) below a parent at (5, 5), b needs the x 5, and it takes over the angle of
  // its old parent.
  EXPECT_NEAR(b.position.x, 5, 1e-5);
  EXPECT_NEAR(b.angle, 90, 1e-5);
  // b is a child of other, so this would close a circle.
  EXPECT_THROW(other.setParent(b), std::logic_error);
  engine.makeEmpty("c", &other);
  engine.makeEmpty("d", &other).setIndexInParent(0);
  std::string names;
  for (auto* child : other.children())
    names += child->name;
  EXPECT_EQ(names, "dbc");
}
}  // namespace
