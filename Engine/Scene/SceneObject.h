// A place in the scene: a name, a transform, children and components. y points up, angles are degrees about z.
#pragma once
#include <string>
#include <vector>
#include "Engine/Base/Geometry.h"
#include "Engine/Scene/Component.h"

namespace eng {
class Template;

enum class Keep { Local, World };  // which placement stays when an object gets another parent

class SceneObject final : public Object {
 public:
  static const ClassInfo& info();
  std::string name;
  Vec3 position;  // relative to the parent, as are angle and scale
  float angle = 0;
  Vec2 scale{1, 1};
  int layer = 0;
  const Template* madeFrom() const { return madeFrom_; }  // only the root of an instance has it

  // ---- placement
  Vec3 worldPosition() const { return toWorld({}); }
  void setWorldPosition(const Vec3& world);
  float worldAngle() const;
  void setWorldAngle(float degrees);
  Vec3 toWorld(const Vec3& local) const;
  Vec3 toLocal(const Vec3& world) const;

  // ---- tree; children keep the order in which they came
  SceneObject* parent() const { return parent_; }
  void setParent(SceneObject& parent, Keep keep = Keep::Local);  // becomes its last child
  SceneObject* firstChild() const { return firstChild_; }
  SceneObject* lastChild() const { return lastChild_; }
  SceneObject* next() const { return next_; }
  SceneObject* previous() const { return previous_; }
  std::vector<SceneObject*> children() const;  // a snapshot, for code that calls out
  int indexInParent() const;
  void setIndexInParent(int index);                // clamped
  bool isBelow(const SceneObject& other) const;    // or the same
  SceneObject* find(std::string_view path) const;  // "Gun/Muzzle", by names of children; none if there is none
  std::string path() const;                        // for messages

  // ---- components, in the order in which they came; T may also be an interface that a component implements
  Component* firstComponent() const { return components_; }
  template <class T>
  T* get() const {
    for (Component* c = components_; c; c = c->next_)
      if (T* found = as<T>(c))
        return found;
    return nullptr;
  }
  template <class T>
  T* getAbove() const {  // here, or on the nearest object above
    for (const SceneObject* o = this; o; o = o->parent_)
      if (T* found = o->get<T>())
        return found;
    return nullptr;
  }
  template <class T>
  T* getBelow() const {  // the first one on an active object, here or below
    if (!active_)
      return nullptr;
    T* found = get<T>();
    for (SceneObject* c = firstChild_; c && !found; c = c->next_)
      found = c->getBelow<T>();
    return found;
  }
  template <class T>
  std::vector<T*> allBelow(bool inactiveToo = true) const {
    std::vector<T*> all;
    collect(all, inactiveToo);
    return all;
  }
  template <class T>
  std::vector<T*> activeBelow() const {
    return allBelow<T>(false);
  }
  template <class T>
  T& add() {  // its creation and activation hooks have run when this returns
    return static_cast<T&>(add(T::info()));
  }
  Component& add(const ClassInfo& type);

  // ---- life
  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }  // this and all above it
  void setActive(bool yes);                // hooks run inside the call
  void destroy();                          // at the end of the frame, with whatever is below it then
  void destroyAtOnce();

 private:
  friend class Component;
  friend class Engine;
  template <class S>
  friend struct Describer;
  template <class T>
  static T* as(Component* c) {
    if constexpr (requires { T::info(); })
      return c->type().is(T::info()) ? static_cast<T*>(c) : nullptr;
    else
      return dynamic_cast<T*>(c);
  }
  template <class T>
  void collect(std::vector<T*>& all, bool inactiveToo) const {
    if (!inactiveToo && !active_)
      return;
    for (Component* c = components_; c; c = c->next_)
      if (T* found = as<T>(c))
        all.push_back(found);
    for (SceneObject* c = firstChild_; c; c = c->next_)
      c->collect(all, inactiveToo);
  }
  bool ends() const;  // it, or something above it, is being destroyed
  void enter(SceneObject& parent, SceneObject* before);
  void leave();
  void refresh();  // tells the components whether they are active
  void refreshComponent(Component& component);
  void forget(const Component& component);
  void changed() const {
    if (listener_)
      tellListener();
  }
  void tellListener() const;

  SceneObject *parent_ = nullptr, *firstChild_ = nullptr, *lastChild_ = nullptr, *previous_ = nullptr, *next_ = nullptr;
  Component* components_ = nullptr;
  Component* listener_ = nullptr;  // the one that overrides contentsChanged
  const Template* madeFrom_ = nullptr;
  std::uint32_t changes_ = 0;  // of the list of children
  bool activeSelf_ = true, active_ = false, dying_ = false;
};

template <class T>
T* Component::get() const {
  return object_->get<T>();
}
}  // namespace eng
