#include "Engine/Scene/Engine.h"
#include <algorithm>
#include <new>
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"

namespace eng {
const char* nameOf(Stage stage) {
  constexpr std::array<const char*, kStages> names{"receive", "early waits", "input",     "starts",
                                                   "tasks",   "updates",     "animate",   "late updates",
                                                   "send",    "draw",        "frame end", "destruction"};
  return names[static_cast<std::size_t>(stage)];
}

static constexpr std::uint32_t kFirst = (sizeof(MemoryBlock) + 15) & ~15u;  // where the first object of a block lies

Engine::Engine(std::shared_ptr<Library> library, std::uint64_t seed) : library_(std::move(library)) {
  completeClasses();
  clock.wall = std::chrono::system_clock::now();
  random = Random(seed);
  Scope scope(this);
  service<LostFailures>();  // made first, so that they end last
  service<Waits>();
  root_ = &makeEmpty("");
  root_->active_ = true;
  scene_ = root_;
}
Engine::~Engine() {
  Scope scope(this);
  nextScene_.reset();
  root_->destroyAtOnce();
  do
    destroyMarked();
  while (destroyNewcomers(*root_));
  endServices();
  while (!dead_.empty()) {
    Object& object = *dead_.front().object;
    dead_.pop_front();
    free(object);
  }
}
Library& Engine::library() const {
  return library_ ? *library_ : throw std::logic_error("this engine has no templates");
}

// ---- the frame
template <class F>
void Engine::stage(Stage which, F run) {
  const std::int64_t before = measures ? clock.ticks() : 0;
  try {
    run();
  } catch (...) {
    log.write(LogLevel::Error, std::string(nameOf(which)) + ": " + textOf(std::current_exception()));
  }
  if (measures)
    spent[static_cast<std::size_t>(which)] += static_cast<double>(clock.ticks() - before) * 1e-7;
}
void Engine::step(double seconds) {
  Scope scope(this);
  clock.frameTime = seconds * clock.scale;
  clock.time += clock.frameTime;
  clock.realTime += seconds;
  clock.wall += std::chrono::duration_cast<WallTime::duration>(std::chrono::duration<double>(seconds));
  ++clock.frame;
  auto& waits = service<Waits>();
  stage(Stage::Receive, [&] { receive(); });
  stage(Stage::EarlyWaits, [&] { waits.runEarly(); });
  stage(Stage::Input, [&] { input(); });
  stage(Stage::Starts, [&] { runStarts(); });
  stage(Stage::Tasks, [&] { waits.run(); });
  stage(Stage::Updates, [&] { runUpdates(updates_, &Component::inUpdates_, &Component::update, "update"); });
  stage(Stage::Animate, [&] { animate(); });
  stage(Stage::LateUpdates,
        [&] { runUpdates(lateUpdates_, &Component::inLateUpdates_, &Component::lateUpdate, "lateUpdate"); });
  stage(Stage::Send, [&] { send(); });
  stage(Stage::Draw, [&] { draw(); });
  stage(Stage::FrameEnd, [&] { waits.runEndOfFrame(); });
  stage(Stage::Destruction, [&] {
    destroyMarked();
    freeDead();
    enterNextScene();
  });
}
template <class F>
void Engine::guarded(const Component& c, const char* hook, F call) const {
  try {
    call();
  } catch (const Cancelled&) {
  } catch (...) {
    log.write(LogLevel::Error, fmt::format("{}.{} on '{}': {}", c.type().name, hook, c.object().path(),
                                           textOf(std::current_exception())));
  }
}
void Engine::runStarts() {
  startsNow_.swap(starts_);
  const auto list = [](std::vector<Component*>& all, bool& listed, Component* c) {
    if (!std::exchange(listed, true))
      all.push_back(c);
  };
  for (Component* c : startsNow_) {
    c->waits_ = false;
    if (c->running_ && !std::exchange(c->started_, true))
      guarded(*c, "started", [&] { c->started(); });
    if (!c->running_ || c->waits_)  // its own hook may have switched it off and on again
      continue;
    c->ready_ = true;
    if (c->type_->hasUpdate)
      list(updates_, c->inUpdates_, c);
    if (c->type_->hasLateUpdate)
      list(lateUpdates_, c->inLateUpdates_, c);
  }
  startsNow_.clear();
}
void Engine::runUpdates(std::vector<Component*>& all, bool Component::* listed, void (Component::*hook)(),
                        const char* name) {
  std::size_t kept = 0;
  for (std::size_t i = 0; i < all.size(); ++i) {  // grows only in runStarts
    Component* c = all[i];
    if (c->ready_)
      guarded(*c, name, [&] { (c->*hook)(); });
    if (c->running_)
      all[kept++] = c;
    else
      c->*listed = false;
  }
  all.resize(kept);
}

// ---- making objects
void Engine::adopt(Object& object, MemoryBlock& block) {
  if (freeSlots_.empty())
    freeSlots_.push_back(&slots_.emplace_back());
  object.slot_ = freeSlots_.back();
  freeSlots_.pop_back();
  object.slot_->object = &object;
  object.slot_->alive = true;
  object.block_ = &block;
  object.id_ = ++lastId_;
  ++block.objects;
}
static char* newBlock(std::uint32_t bytes) { return reinterpret_cast<char*>(new (::operator new(bytes)) MemoryBlock); }

SceneObject& Engine::make(const Template& from, SceneObject* parent) { return build(from, parent, false); }
SceneObject& Engine::makeInactive(const Template& from, SceneObject* parent) { return build(from, parent, true); }
SceneObject& Engine::makeEmpty(std::string name, SceneObject* parent) {
  char* memory = newBlock(kFirst + sizeof(SceneObject));
  auto& object = *new (memory + kFirst) SceneObject;
  adopt(object, *reinterpret_cast<MemoryBlock*>(memory));
  object.name = std::move(name);
  if (SceneObject* above = parent ? parent : scene_)
    object.setParent(*above);
  return object;
}
SceneObject& Engine::build(const Template& from, SceneObject* parent, bool inactive) {
  Scope scope(this);
  char* memory = newBlock(from.bytes);
  auto& block = *reinterpret_cast<MemoryBlock*>(memory);
  SceneObject* object = nullptr;
  Component** next = nullptr;
  for (auto& piece : from.pieces)
    if (piece.type == &SceneObject::info()) {
      object = new (memory + piece.at) SceneObject;
      adopt(*object, block);
      next = &object->components_;
      if (piece.parent >= 0)
        object->enter(*reinterpret_cast<SceneObject*>(memory + from.pieces[static_cast<std::size_t>(piece.parent)].at),
                      nullptr);
    } else {
      Component* c = piece.type->make(memory + piece.at);
      adopt(*c, block);
      c->type_ = piece.type;
      c->object_ = object;
      if (piece.type->prepare)
        piece.type->prepare(*c);
      *next = c;
      next = &c->next_;
      if (c->type_->hasContentsChanged)
        object->listener_ = c;
    }
  for (auto& v : from.values)
    v.assign(memory + v.at, v.value.get());
  for (auto& l : from.links)
    l.link(memory + l.at, reinterpret_cast<Object*>(memory + l.to));
  for (auto& b : from.bindings)
    b.type->bind(*reinterpret_cast<Component*>(memory + b.owner), memory + b.at,
                 *reinterpret_cast<Component*>(memory + b.to), *b.operation);

  auto& root = *reinterpret_cast<SceneObject*>(memory + from.pieces[0].at);
  root.madeFrom_ = &from;
  root.activeSelf_ &= !inactive;
  root.enter(parent ? *parent : *scene_, nullptr);
  for (std::size_t i = from.pieces.size(); i-- > 0;)
    if (from.pieces[i].type != &SceneObject::info())
      create(*reinterpret_cast<Component*>(memory + from.pieces[i].at));
  root.refresh();
  return root;
}
void Engine::create(Component& c) {
  if (c.type_->hasCreated)
    guarded(c, "created", [&] { c.created(); });
  c.born_ = true;
  c.object_->refreshComponent(c);
}
Component& SceneObject::add(const ClassInfo& type) {
  Engine& engine = Engine::current();
  const auto has = [&](const ClassInfo& wanted) {
    Component* c = components_;
    while (c && !c->type().is(wanted))
      c = c->next_;
    return c;
  };
  if (type.beside && &type.beside() != &type && !has(type.beside()))
    add(type.beside());
  if (!type.make)
    throw std::logic_error("no object can have a component " + type.fullName);
  if (ending_)
    throw std::logic_error(path() + " is being destroyed and gets no " + type.name);
  char* memory = newBlock(kFirst + type.size);
  Component& c = *type.make(memory + kFirst);
  engine.adopt(c, *reinterpret_cast<MemoryBlock*>(memory));
  c.type_ = &type;
  c.object_ = this;
  if (type.prepare)
    type.prepare(c);
  Component** last = &components_;
  while (*last)
    last = &(*last)->next_;
  *last = &c;
  if (type.hasContentsChanged)
    listener_ = &c;
  engine.connectParts(c);
  engine.create(c);
  return c;
}
void SceneObject::forget(const Component& c) {
  for (Component** place = &components_; *place; place = &(*place)->next_)
    if (*place == &c) {
      *place = c.next_;
      break;
    }
  if (listener_ == &c)
    listener_ = nullptr;
}
void Engine::connectParts(Component& c) {
  for (auto& part : c.type_->parts) {
    const SceneObject* object = c.object_->find(part.name);
    Component* found = nullptr;
    for (Component* k = object ? object->components_ : nullptr; k && !found; k = k->next_)
      if (k->type().is(part.target()))
        found = k;
    const bool wantsObject = &part.target() == &SceneObject::info();
    const Object* target = wantsObject ? static_cast<const Object*>(object) : found;
    if (!target && !part.optional)
      log.write(LogLevel::Error, c.type().name + " on '" + c.object().path() + "' lacks its part '" + part.name + "'");
    reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(&c) + part.offset)->set(target);
  }
}

void Engine::setRunning(Component& c, bool yes) {
  if (c.running_ == yes)
    return;
  c.running_ = yes;
  c.ready_ = false;
  c.object_->changed();
  if (!yes) {
    guarded(c, "becameInactive", [&] { c.becameInactive(); });
    c.whileActive_.clear();
    return;
  }
  guarded(c, "becameActive", [&] { c.becameActive(); });
  if (c.type_->hasDisplay && c.running_)
    guarded(c, "display", [&] { c.whileActive_.show([&c] { c.display(); }); });
  if (c.running_ && !std::exchange(c.waits_, true))
    starts_.push_back(&c);
}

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
  forAll(instance, [](Object& o) { ++o.slot_->generation; });
  for (Component* c : instance.allBelow<Component>())
    c->tasks_.cancel();
}
void Engine::beginUse(SceneObject& instance) {
  char* memory = reinterpret_cast<char*>(instance.memoryBlock());
  const Template& from = *instance.madeFrom();
  for (auto& l : from.links)
    l.clear(memory + l.at);
  for (auto& l : from.links)
    l.link(memory + l.at, reinterpret_cast<Object*>(memory + l.to));
  for (Component* c : instance.allBelow<Component>())
    guarded(*c, "reused", [&] { c->reused(); });
}
bool Engine::isReusable(const SceneObject& instance) const {
  std::size_t pieces = 0;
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
    const std::vector<Object*> marked = std::exchange(dying_, {});
    std::vector<Object*> roots;
    for (Object* o : marked) {
      auto* component = dynamic_cast<Component*>(o);
      const SceneObject* above = component ? component->object_ : static_cast<SceneObject*>(o)->parent_;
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
  for (Object* o : allOf(roots)) {
    auto* object = dynamic_cast<SceneObject*>(o);
    if (!object && static_cast<Component*>(o)->removed_)
      finish(*static_cast<Component*>(o));
    if (!object || object->ending_ || !object->ends())
      continue;
    object->ending_ = true;
    all.push_back(object);
    for (Component* c = object->components_; c; c = c->next_)
      finish(*c);
  }
  for (Object* o : before)
    if (auto* c = dynamic_cast<Component*>(o); c && !c->ending_)
      c->object_->refreshComponent(*c);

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
  ObjectSlot& slot = *object.slot_;
  MemoryBlock& block = *object.block_;
  object.~Object();
  ++slot.generation;
  slot.object = nullptr;
  freeSlots_.push_back(&slot);
  --block.objects;
  block.release();
}

// ---- scenes
Task<> Engine::changeScene(std::string_view name) {
  const Template& from = library().load(name);
  const auto file = name.substr(name.rfind('/') + 1);
  nextScene_ = std::make_unique<NextScene>(&from, std::string(file.substr(0, file.rfind('.'))));
  return nextScene_->made.task();
}
void Engine::enterNextScene() {
  if (!nextScene_)
    return;
  const auto next = std::move(nextScene_);
  if (scene_ != root_) {
    scene_->destroy();
    scene_ = root_;
    destroyMarked();
  }
  sceneName_ = next->name;
  scene_ = &makeEmpty(next->name);
  make(*next->from);
  next->made.set();
}
}  // namespace eng
