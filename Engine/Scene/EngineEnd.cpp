// How objects end, and the uses of those that come back from pools.
#include <algorithm>
#include "Engine/Scene/Engine.h"

namespace eng {
// ---- uses of pooled instances
static void forAll(SceneObject& root, auto call) {
  call(root);
  for (Component* c = root.firstComponent(); c; c = c->next())
    call(*c);
  for (SceneObject* c = root.firstChild(); c; c = c->next())
    forAll(*c, call);
}
void Engine::endUse(SceneObject& instance) {
  instance.setActive(false);
  // A raised generation kills the references while object and slot stay in use; free does the same
  // when the object itself goes.
  forAll(instance, [](Object& o) { ++o.slot_->generation; });
  for (Component* c : instance.allBelow<Component>())
    c->tasks_.cancel();
}
void Engine::beginUse(SceneObject& instance) {
  char* memory = reinterpret_cast<char*>(instance.memoryBlock());
  const Template& from = *instance.madeFrom();
  // All links are cleared before the first is set again, so that clearing can't undo a fresh one.
  // Offsets count from the start of the block, as in build.
  for (auto& l : from.links)
    l.clear(memory + l.at);
  for (auto& l : from.links)
    l.link(memory + l.at, reinterpret_cast<Object*>(memory + l.to));
  for (Component* c : instance.allBelow<Component>())
    guarded(*c, "reused", [&] { c->reused(); });
}
bool Engine::isReusable(const SceneObject& instance) const {
  std::size_t pieces = 0;
  // Counts what still lies in the instance's own block. If one of 5 pieces was destroyed, 4 are
  // found and the instance is refused; objects added later have blocks of their own and don't
  // count.
  forAll(const_cast<SceneObject&>(instance), [&](Object& o) { pieces += o.block_ == instance.block_; });
  return instance.alive() && !instance.dying_ && instance.madeFrom_ && pieces == instance.madeFrom_->pieces.size();
}

// ---- the end of objects
bool SceneObject::ends() const {
  const SceneObject* o = this;
  while (o && !o->dying_)
    o = o->parent_;
  return o;
}
void Engine::destroyMarked() {
  while (!dying_.empty()) {
    // Emptied before any hook runs, because hooks may mark more; the outer loop takes those in its
    // next round.
    const std::vector<Object*> marked = std::exchange(dying_, {});
    std::vector<Object*> roots;
    for (Object* o : marked) {
      auto* component = dynamic_cast<Component*>(o);
      const SceneObject* above = component ? component->object_ : static_cast<SceneObject*>(o)->parent_;
      // Looks for an ancestor that will end in this round and take o along; one that is already
      // ending_ won't. If a window and a button in it are both marked, only the window becomes a
      // root.
      while (above && (!above->dying_ || above->ending_))
        above = above->parent_;
      if (!o->ending_ && !above)  // else it goes with that
        roots.push_back(o);
    }
    end(roots);
    std::ranges::copy_if(marked, std::back_inserter(dying_), [](Object* o) { return !o->ending_; });  // unless moved
  }
}
static std::vector<Object*> allOf(const std::vector<Object*>& roots) {
  std::vector<Object*> all;
  for (Object* root : roots)
    if (auto* object = dynamic_cast<SceneObject*>(root))
      forAll(*object, [&](Object& o) { all.push_back(&o); });
    else
      all.push_back(root);
  return all;
}
// Hooks may make objects, destroy some at once, or take them away from what ends, back into a pool for instance: those
// live on.
void Engine::end(const std::vector<Object*>& roots) {
  // Works in passes: everything is switched off, then `destroyed` runs, then the slots go dead,
  // and only then are tasks cancelled and objects unlinked. Nothing is freed here, so the pointers
  // in these lists stay valid.
  const std::vector<Object*> before = allOf(roots);
  for (Object* o : before)
    if (auto* c = dynamic_cast<Component*>(o); c && (c->removed_ || c->object_->ends()))
      setRunning(*c, false);

  std::vector<Object*> all;
  const auto finish = [&](Component& c) {
    if (std::exchange(c.ending_, true))
      return;
    all.push_back(&c);
    setRunning(c, false);
    guarded(c, "destroyed", [&] { c.destroyed(); });
  };
  // Listed anew, because the becameInactive hooks may have added or moved objects.
  for (Object* o : allOf(roots)) {
    auto* object = dynamic_cast<SceneObject*>(o);
    if (!object && static_cast<Component*>(o)->removed_)
      finish(*static_cast<Component*>(o));
    // ends() is asked again for each object, since a `destroyed` hook that has just run may have
    // moved it away.
    if (!object || object->ending_ || !object->ends())
      continue;
    object->ending_ = true;
    all.push_back(object);
    for (Component* c = object->components_; c; c = c->next_)
      finish(*c);
  }
  // What hooks have moved away was switched off in the first pass and is brought up to date at its
  // new place.
  for (Object* o : before)
    if (auto* c = dynamic_cast<Component*>(o); c && !c->ending_)
      c->object_->refreshComponent(*c);

  // Not before the last hook, so that each `destroyed` still finds the others alive.
  for (Object* o : all)
    o->slot_->alive = false;
  for (Object* o : all)
    if (auto* c = dynamic_cast<Component*>(o)) {
      c->whileAlive_.end();
      c->whileActive_.end();
      c->tasks_.cancel();
      if (c->removed_)
        c->object_->forget(*c);
    }
  for (Object* o : all) {
    dead_.push_back({o, clock.realTime + quarantine, clock.frame});
    auto* object = dynamic_cast<SceneObject*>(o);
    if (!object)
      continue;
    // Leaves if it was marked itself or its parent lives on; otherwise the dead subtree stays
    // together.
    if (object->parent_ && (object->dying_ || object->parent_->alive()))
      object->leave();
    destroyNewcomers(*object);
  }
}
bool Engine::destroyNewcomers(const SceneObject& to) {
  bool any = false;
  for (SceneObject *child = to.firstChild_, *next = nullptr; child; child = next) {
    next = child->next_;
    if (!child->alive())
      continue;
    child->leave();
    child->destroy();
    any = true;
  }
  return any;
}
void Engine::freeDead() {
  // n is fixed at the start, so a pinned entry that goes to the back isn't met twice in one call.
  // With a quarantine of 30, an object that ended at realTime 100 can be freed from 130 on.
  for (std::size_t n = dead_.size(); n > 0; --n) {
    const Dead dead = dead_.front();
    if (dead.until > clock.realTime || dead.frame == clock.frame)
      break;
    dead_.pop_front();
    if (dead.object->block_->pins)  // a routine still runs in it
      dead_.push_back({dead.object, clock.realTime, clock.frame});
    else
      free(*dead.object);
  }
}
void Engine::free(Object& object) {
  // Both are looked up first, as the pointers to them are members of the object that is destroyed
  // next.
  ObjectSlot& slot = *object.slot_;
  MemoryBlock& block = *object.block_;
  object.~Object();
  ++slot.generation;
  slot.object = nullptr;
  freeSlots_.push_back(&slot);
  --block.objects;
  block.release();
}
}  // namespace eng
