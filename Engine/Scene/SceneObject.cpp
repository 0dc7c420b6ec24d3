/*
 * Places objects in their tree, and carries a change of activity from an object down to its
 * components. Children form a doubly linked list; enter() and leave() alter it and count each
 * change in the parent's changes_, by which refresh() notices that hooks have moved children.
 * refresh() derives active_ from activeSelf_ and the parent, and leaves it to the current engine
 * to start or stop components. destroy() and remove() merely queue with that engine, once for each
 * object or component.
 */
#include "Engine/Scene/SceneObject.h"
#include <algorithm>
#include "Engine/Scene/Engine.h"

namespace eng {
void throwDeadReference() { throw std::logic_error("a reference to an object that is gone"); }

// ---- placement
Vec3 SceneObject::toWorld(const Vec3& local) const {
  // Each level scales, turns, then moves; z is only added up. Without turns, local x 1 in a child
  // at 3 with scale 2, whose parent stands at 10 with scale 2, gives 3 + 2 = 5, then 10 + 10 = 20.
  Vec3 p = local;
  for (const SceneObject* o = this; o; o = o->parent_) {
    Vec2 v = Vec2(p) * o->scale;
    if (o->angle != 0)
      v = turned(v, o->angle);
    p = Vec3(o->position.x + v.x, o->position.y + v.y, o->position.z + p.z);
  }
  return p;
}
Vec3 SceneObject::toLocal(const Vec3& world) const {
  const Vec3 p = (parent_ ? parent_->toLocal(world) : world) - position;
  Vec2 v = p;
  if (angle != 0)
    v = turned(v, -angle);
  return {scale.x == 0 ? 0 : v.x / scale.x, scale.y == 0 ? 0 : v.y / scale.y, p.z};
}
void SceneObject::setWorldPosition(const Vec3& world) { position = parent_ ? parent_->toLocal(world) : world; }
float SceneObject::worldAngle() const {
  float sum = 0;
  for (const SceneObject* o = this; o; o = o->parent_)
    sum += o->angle;
  return sum;
}
void SceneObject::setWorldAngle(float degrees) { angle = degrees - (parent_ ? parent_->worldAngle() : 0); }

// ---- tree
void SceneObject::enter(SceneObject& parent, SceneObject* before) {
  parent_ = &parent;
  next_ = before;
  previous_ = before ? before->previous_ : parent.lastChild_;
  (previous_ ? previous_->next_ : parent.firstChild_) = this;
  (next_ ? next_->previous_ : parent.lastChild_) = this;
  ++parent.changes_;
  parent.changed();
  changed();
}
void SceneObject::leave() {
  if (!parent_)
    return;
  (previous_ ? previous_->next_ : parent_->firstChild_) = next_;
  (next_ ? next_->previous_ : parent_->lastChild_) = previous_;
  ++parent_->changes_;
  const SceneObject& parent = *parent_;
  parent_ = previous_ = next_ = nullptr;
  parent.changed();
}
void SceneObject::setParent(SceneObject& parent, Keep keep) {
  if (parent.isBelow(*this))
    throw std::logic_error(path() + " can't be put below itself");
  const Vec3 world = worldPosition();
  const float turn = worldAngle();
  leave();
  enter(parent, nullptr);
  if (keep == Keep::World) {
    setWorldPosition(world);
    setWorldAngle(turn);
  }
  // Last, so that hooks find the object at its final place.
  refresh();
}
std::vector<SceneObject*> SceneObject::children() const {
  std::vector<SceneObject*> all;
  for (SceneObject* c = firstChild_; c; c = c->next_)
    all.push_back(c);
  return all;
}
int SceneObject::indexInParent() const {
  int index = 0;
  for (const SceneObject* c = previous_; c; c = c->previous_)
    ++index;
  return index;
}
void SceneObject::setIndexInParent(int index) {
  if (!parent_ || indexInParent() == index)
    return;
  SceneObject& parent = *parent_;
  leave();
  // The index counts among the others, now that this one is out: A moved to 2 in A B C passes B
  // and C and comes last. An index that is too large also ends last, a negative one first.
  SceneObject* before = parent.firstChild_;
  for (; before && index > 0; --index)
    before = before->next_;
  enter(parent, before);
}
bool SceneObject::isBelow(const SceneObject& other) const {
  const SceneObject* o = this;
  while (o && o != &other)
    o = o->parent_;
  return o;
}
SceneObject* SceneObject::find(std::string_view path) const {
  // Only the first child with the name is searched further, even if a later twin would have the
  // rest.
  const auto part = path.substr(0, path.find('/'));
  for (SceneObject* c = firstChild_; c; c = c->next_)
    if (c->name == part)
      return part.size() == path.size() ? c : c->find(path.substr(part.size() + 1));
  return nullptr;
}
// The topmost object is left out, unless it is the one that is asked.
std::string SceneObject::path() const { return parent_ && parent_->parent_ ? parent_->path() + "/" + name : name; }

// ---- life
void SceneObject::setActive(bool yes) {
  activeSelf_ = yes;
  refresh();
}
void SceneObject::refresh() {
  const bool now = activeSelf_ && (!parent_ || parent_->active_);
  if (now == active_)
    return;
  // Set before the hooks run, so that they see the new state and a nested refresh() with the same
  // outcome returns at once.
  active_ = now;
  if (parent_)
    parent_->changed();
  for (Component* c = components_; c; c = c->next_)
    refreshComponent(*c);
  // A hook may have moved children or switched this object again: go on from the first one, since `refresh` leaves
  // those alone that are already right.
  for (SceneObject* c = firstChild_; c && active_ == now;) {
    const auto before = changes_;
    c->refresh();
    c = changes_ == before ? c->next_ : firstChild_;
  }
}
void SceneObject::refreshComponent(Component& c) {
  if (c.born_)
    Engine::current().setRunning(c, active_ && c.enabled_ && !dying_ && !c.ending_);
}
void SceneObject::tellListener() const { listener_->contentsChanged(); }
void SceneObject::destroy() {
  if (!std::exchange(dying_, true))
    Engine::current().dying_.push_back(this);
}
void SceneObject::destroyAtOnce() {
  // Its last hooks may call this again, when the end is already under way.
  if (ending_)
    return;
  dying_ = true;
  Engine::current().end({this});
}

void Component::setEnabled(bool yes) {
  enabled_ = yes;
  object_->refreshComponent(*this);
}
void Component::wake() {
  // rests_ is cleared even if the component isn't running; waits_ keeps it from being queued
  // twice.
  if (std::exchange(rests_, false) && running_ && !std::exchange(waits_, true))
    Engine::current().starts_.push_back(this);
}
void Component::remove() {
  if (!std::exchange(removed_, true))
    Engine::current().dying_.push_back(this);
}
}  // namespace eng
