// How an engine makes objects: from templates, empty ones, and single components.
#include <new>
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"

namespace eng {
void Engine::adopt(Object& object, MemoryBlock& block) {
  // slots_ is a deque, so a new slot doesn't move the old ones and pointers to them stay valid.
  // Used slots come back through free with a raised generation.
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
// The MemoryBlock sits at the start and the objects follow in the same allocation, so `bytes` has
// to include it.
static char* newBlock(std::uint32_t bytes) { return reinterpret_cast<char*>(new (::operator new(bytes)) MemoryBlock); }

SceneObject& Engine::make(const Template& from, SceneObject* parent) { return build(from, parent, false); }
SceneObject& Engine::makeInactive(const Template& from, SceneObject* parent) { return build(from, parent, true); }
SceneObject& Engine::makeEmpty(std::string name, SceneObject* parent) {
  char* memory = newBlock(kFirstInBlock + sizeof(SceneObject));
  auto& object = *new (memory + kFirstInBlock) SceneObject;
  adopt(object, *reinterpret_cast<MemoryBlock*>(memory));
  object.name = std::move(name);
  // Both are null only while the constructor makes the root.
  if (SceneObject* above = parent ? parent : scene_)
    object.setParent(*above);
  return object;
}
// Builds a whole instance in one block, where a piece with `at` 64 lies at memory + 64. The order
// matters: first all pieces, then the values, links and bindings that refer to them, then the
// place in the tree, and last the `created` hooks, which therefore find a complete instance.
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
      // The coming components are chained in here, so in from.pieces they must follow their
      // object.
      next = &object->components_;
      // `parent` is an index into from.pieces. A parent must come before its children, since it
      // has to be constructed by now; the root has a negative index and gets its place further
      // down.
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
  // Can only switch off: an instance that is inactive in the template stays so in make.
  root.activeSelf_ &= !inactive;
  root.enter(parent ? *parent : *scene_, nullptr);
  // Backwards, so that components of children are created before those of their parents. With 3
  // pieces, i takes 2, 1 and 0.
  for (std::size_t i = from.pieces.size(); i-- > 0;)
    if (from.pieces[i].type != &SceneObject::info())
      create(*reinterpret_cast<Component*>(memory + from.pieces[i].at));
  root.refresh();
  return root;
}
void Engine::create(Component& c) {
  // A failing `created` is logged by guarded, and the component counts as born all the same.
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
  // The companion is added first, and only if the object lacks one. A class that names itself
  // would recurse for ever without the second test.
  if (type.beside && &type.beside() != &type && !has(type.beside()))
    add(type.beside());
  if (!type.make)
    throw std::logic_error("no object can have a component " + type.name);
  if (ending_)
    throw std::logic_error(path() + " is being destroyed and gets no " + type.name);
  // The throws above come before this allocation, so they leave no block behind.
  char* memory = newBlock(kFirstInBlock + type.size);
  Component& c = *type.make(memory + kFirstInBlock);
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
  // Before create, so that `created` can already use the parts.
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
    // A part of type SceneObject is the found object itself; for other types it is the first
    // fitting component on that object.
    const bool wantsObject = &part.target() == &SceneObject::info();
    const Object* target = wantsObject ? static_cast<const Object*>(object) : found;
    // A missing part is logged, not thrown, and its reference is set to null.
    if (!target && !part.optional)
      log.write(LogLevel::Error, c.type().name + " on '" + c.object().path() + "' lacks its part '" + part.name + "'");
    reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(&c) + part.offset)->set(target);
  }
  // library() throws in an engine without templates, but only a component with assets gets that
  // far.
  for (auto& asset : c.type_->assets)
    AssetInfo::set(reinterpret_cast<char*>(&c) + asset.offset, library().asset(asset.type(), asset.name));
}
}  // namespace eng
