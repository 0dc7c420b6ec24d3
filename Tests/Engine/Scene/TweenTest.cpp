/*
 * Checks how tweens, sequences and punches move the values of an object. The fixture holds an
 * engine, one object and the log; a test starts tweens, moves the time with step() and compares
 * the values with ones worked out by hand. Most tweens are linear, so that half the time is half
 * the way.
 */
#include <gtest/gtest.h>
#include "Engine/Scene/Engine.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"

using namespace eng;

struct TweenTest : testing::Test {
  TweenTest() {
    engine.log.target = [this](LogLevel, const std::string& text) { log += text + "\n"; };
  }
  // x is a member of a member, so a function that returns a reference to it takes the place of a
  // member pointer.
  Tween move(float to, double seconds) {
    return tween(object, [](SceneObject& o) -> float& { return o.position.x; }, to, seconds).ease(Ease::Linear);
  }
  float x() const { return object->position.x; }
  void step(double seconds) { engine.step(seconds); }

  // Stands before scope and object, since both are initialised from it.
  Engine engine;
  Context::Scope scope{engine};
  SceneObject* object = &engine.makeEmpty("it");
  std::string log;
};

TEST_F(TweenTest, ValuesMoveToTheirEnds) {
  move(10, 1);
  const Tween grows = tween(object, &SceneObject::scale, Vec2{3, 3}, 1);
  const Tween turns = tween(object, &SceneObject::angle, -90, 1).relative().ease(Ease::Linear).repeat();
  object->angle = 45;  // before the first frame, so the tween starts here
  // A step without time lets the tweens take their start values: 45 for the angle, not the 0 at
  // the time of the call.
  step(0);
  EXPECT_EQ(x(), 0);
  step(0.5);
  EXPECT_FLOAT_EQ(x(), 5);
  // Linear would be at 2, half-way from 1 to 3.
  EXPECT_FLOAT_EQ(object->scale.x, 2.5f);  // slowing down
  // Relative to 45 the end is -45, and half-way lies 0.
  EXPECT_FLOAT_EQ(object->angle, 0);
  step(0.7);
  EXPECT_EQ(x(), 10);
  EXPECT_FALSE(grows.running());
  EXPECT_TRUE(turns.running());
  // At 1.2 seconds the second round is 0.2 old and has begun at 45 again: 0.2 of -90 is -18.
  EXPECT_NEAR(object->angle, 45 - 18, 0.001f);
}

TEST_F(TweenTest, SequencesKeepTheirOrderInOneLongFrame) {
  std::string order;
  Sequence all;
  // The call has to see exactly 10, though the frame goes on to 0.4 and later steps change x
  // again.
  all.append(move(10, 0.3)).call([&] { order += x() == 10 ? "a" : "-"; });
  // The joined turn begins together with the move to 2, at 0.3.
  all.append(move(4, 0)).append(move(2, 0.2)).join(tween(object, &SceneObject::angle, 90, 0.1));
  all.wait(1).call([&] { order += "c"; }).callAt(0.1, [&] { order += "b"; }).then([&] { order += "d"; });
  step(0.4);
  EXPECT_FLOAT_EQ(x(), 3);  // half-way from the 4 that a step without duration has set
  // callAt() counts from the beginning of the sequence, so b at 0.1 comes before a at 0.3 although
  // it was added last.
  EXPECT_EQ(order, "ba");
  step(10);
  EXPECT_EQ(order, "bacd");
  EXPECT_EQ(object->angle, 90);
}

TEST_F(TweenTest, StopsOrCompletes) {
  int calls = 0;
  const auto made = [&] {
    Sequence s;
    s.append(move(10, 1)).call([&] { ++calls; });
    return s;
  };
  {
    TweenSlot slot;
    slot = made();
    step(0.5);
    // Filling the slot again stops the first sequence at 5; half of the way from there to 10 gives
    // 7.5.
    slot = made();  // from where it stands
    step(0.5);
    EXPECT_FLOAT_EQ(x(), 7.5f);
  }
  // The slot is gone and has stopped its sequence, so time changes nothing and the call is not
  // made.
  step(2);
  EXPECT_FLOAT_EQ(x(), 7.5f);
  EXPECT_EQ(calls, 0);
  const Tween last = made();
  last.complete();
  // Completing jumps to the end and makes the calls; doing it again must not repeat them.
  last.complete();
  EXPECT_EQ(x(), 10);
  EXPECT_EQ(calls, 1);
}

TEST_F(TweenTest, OutlivesItsTarget) {
  bool called = false;
  Sequence s;
  // Both calls are due at 2 seconds, long after the object's end at about 0.5. The error of the
  // first is logged and must not stop the second.
  s.append(move(10, 1)).wait(1).call([] { throw std::runtime_error("no toast"); }).call([&] { called = true; });
  step(0.5);
  object->destroy();
  step(0.1);
  step(3);
  EXPECT_TRUE(called);
  EXPECT_NE(log.find("no toast"), std::string::npos);
}

TEST_F(TweenTest, GoesBackAndForth) {
  move(10, 1).backAndForth();
  // One second there and a quarter back; without a number it goes on, so at 2.25 it is on its way
  // there again.
  step(1.25);
  EXPECT_FLOAT_EQ(x(), 7.5f);
  step(1);
  EXPECT_FLOAT_EQ(x(), 2.5f);

  int calls = 0;
  Sequence s;
  s.append(tween(object, &SceneObject::angle, 10, 1).ease(Ease::Linear)).call([&] { ++calls; });
  s.append(tween(object, &SceneObject::angle, 30, 1).ease(Ease::Linear)).backAndForth(3);
  step(2);
  EXPECT_FLOAT_EQ(object->angle, 30);
  // At 3.5 the way back has passed 10 at 3 and is half-way to 0.
  step(1.5);
  EXPECT_FLOAT_EQ(object->angle, 5);
  step(2);
  // The third pass began at 4 and reached 10 at 5; half a second on it is at 20.
  EXPECT_FLOAT_EQ(object->angle, 20);
  // Made at 1 and at 5, but not on the way back at 3.
  EXPECT_EQ(calls, 2);
}

TEST_F(TweenTest, CanBeWaitedFor) {
  const Tween a = move(10, 1);
  std::string order;
  const auto follow = [](Tween tween, std::string& order) -> Task<> {
    co_await tween.finished();
    order += "done";
  };
  const Task<> waits = follow(a, order);
  step(0.5);
  // Nobody else waits for the tween, and cancelling the waiting routine stops it as well, so x
  // stays at 5.
  waits.cancel();
  step(2);
  EXPECT_FLOAT_EQ(x(), 5);
  EXPECT_EQ(order, "");
  follow(move(0, 1), order).forget();
  step(0.5);
  step(0.5);
  EXPECT_EQ(order, "done");
}

TEST_F(TweenTest, RealTimeMovesOnInAPause) {
  engine.clock.scale = 0;
  move(10, 1);
  tween(object, &SceneObject::angle, 10, 1).inRealTime();
  step(1);
  EXPECT_EQ(x(), 0);
  EXPECT_EQ(object->angle, 10);
}

TEST_F(TweenTest, PunchesEndWhereTheyBegan) {
  object->position.x = 3;
  punch(object, [](SceneObject& o) -> float& { return o.position.x; }, 10, 1);
  step(0.05);
  // A punch swings out by nearly the whole 10 at first, then beyond the start to the other side,
  // and ends exactly where it began.
  EXPECT_NEAR(x(), 3 + 9.5f, 0.01f);
  step(0.1);
  EXPECT_LT(x(), 3);
  step(1);
  EXPECT_EQ(x(), 3);
}

TEST_F(TweenTest, ActiveSpriteRenderersAreKnown) {
  auto& sprites = the<SpriteRenderers>();
  auto& other = engine.makeEmpty("other");
  object->add<SpriteRenderer>();
  auto& shown = other.add<SpriteRenderer>();
  object->setActive(false);
  EXPECT_EQ(sprites.all(), std::vector{&shown});
  object->setActive(true);
  other.destroy();
  // The step carries out the destruction, which takes the other renderer off the list.
  step(0);
  EXPECT_EQ(sprites.all(), std::vector{object->get<SpriteRenderer>()});
}
