// Components whose hooks make, move, switch and destroy whatever they find: afterwards the tree must be whole, and
// nothing may be freed twice or left behind.
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Tests/Engine/Scene/SceneFixture.h"

namespace {
struct Jungle {
  // References, not pointers: a hook may draw an object that is gone and then gets null.
  std::vector<eng::Ref<eng::SceneObject>> objects;
  int bananas = 0;  // how often hooks may still act
};

// Its hooks may do one random thing to random objects, which sets off other hooks that do the
// same, so the changes nest within each other.
class Monkey : public eng::Component {
  DESCRIBED(Monkey)
 protected:
  void created() override {
    eng::the<Jungle>().objects.emplace_back(&object());
    play();
  }
  void becameActive() override {
    play();
    run(playLater());
  }
  void started() override { play(); }
  void update() override { play(); }
  void becameInactive() override { play(); }
  void destroyed() override { play(); }

 private:
  // Static, so it needs nothing of a component that may be gone by then. It brings acts from
  // routines too, at two more places of a frame.
  static eng::Task<> playLater() {
    co_await eng::nextFrame();
    play();
    co_await eng::endOfFrame();
    play();
  }
  static eng::SceneObject* any() {
    const auto& objects = eng::the<Jungle>().objects;
    return objects.empty() ? nullptr : eng::Context::current().random.oneOf(objects).get();
  }
  static void play() {
    auto& engine = eng::Engine::current();
    auto& random = engine.random;
    int& bananas = eng::the<Jungle>().bananas;
    eng::SceneObject *a = any(), *b = any();
    // Without a living object or a banana nothing happens; otherwise one call in four acts.
    if (bananas == 0 || !a || !b || random.below(4) != 0)
      return;
    // Paid before the act, because the act can lead back here through other hooks; the count is
    // what bounds the nesting.
    --bananas;
    // May be null, as case 8 takes monkeys away from their objects.
    Monkey* monkey = a->get<Monkey>();
    switch (random.below(11)) {
      case 0: engine.make("m.xml"); break;
      case 1: engine.make("m.xml", a); break;
      case 2: a->destroy(); break;
      case 3: a->destroyAtOnce(); break;
      // setParent() throws when an object is to go below its own descendant, so that move is left
      // out.
      case 4: b->isBelow(*a) ? void() : a->setParent(*b); break;
      case 5: a->setParent(engine.root()); break;
      case 6: a->setActive(!a->activeSelf()); break;
      case 7: a->add<Monkey>(); break;
      case 8: monkey ? monkey->remove() : void(); break;
      case 9: monkey ? monkey->setEnabled(!monkey->enabled()) : void(); break;
      case 10: a->setIndexInParent(random.below(3)); break;
    }
  }
};
CLASS(Monkey, eng::Component) {}

// Walks the tree and checks that links fit in both directions and that a component is active
// exactly when it is enabled and its object is active.
void expectWhole(const eng::SceneObject& object) {
  EXPECT_TRUE(object.alive()) << object.path();
  for (const eng::Component* c = object.firstComponent(); c; c = c->next())
    EXPECT_EQ(c->active(), object.active() && c->enabled()) << object.path();
  for (const eng::SceneObject* child = object.firstChild(); child; child = child->next()) {
    EXPECT_EQ(child->parent(), &object) << object.path();
    expectWhole(*child);
  }
}

TEST_F(SceneTest, WhateverHooksDoTheTreeStaysWhole) {
  write("m.xml", "<object><Monkey/><object><Monkey/><object active='no'><Monkey/></object></object></object>");
  const auto templates = library();
  // The seed decides the whole run, so the number in the trace is enough to repeat a failure. The
  // first failing seed ends the loop.
  for (std::uint64_t seed = 1; seed <= 150 && !HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    eng::Engine engine(templates, seed);
    eng::Context::Scope scope(engine);
    engine.log.target = {};  // nobody can put anything below what is being destroyed
    auto& jungle = eng::the<Jungle>();
    for (int i = 0; i < 4; ++i)
      engine.make("m.xml");
    for (int frame = 0; frame < 60; ++frame) {
      jungle.bananas = 10;
      engine.step(frame % 20 == 19 ? 31 : 0.02);  // at times long enough for the memory of the dead to be freed
      // Drops the references to the dead, so that the list doesn't grow and draws mostly hit
      // something.
      std::erase_if(jungle.objects, [](const auto& object) { return !object; });
      expectWhole(engine.root());
    }
    // Left for the hooks that run while the engine is torn down at the end of this round.
    jungle.bananas = 20;
  }
}
}  // namespace
