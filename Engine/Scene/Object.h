// The parts of a scene, and references to them. The scene owns its objects; everybody else holds a Ref, which tells
// whether its object still exists.
#pragma once
#include <cstdint>
#include <utility>
#include "Engine/Base/MemoryBlock.h"

namespace eng {
class Object;

// The place of one object in its engine's table. It outlives the object.
struct ObjectSlot {
  Object* object = nullptr;
  std::uint32_t generation = 1;  // of the use: the next one begins when the object is gone, or back in its pool
  bool alive = false;
};

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  virtual ~Object() = default;
  bool alive() const { return slot_ && slot_->alive; }
  std::uint32_t id() const { return id_; }  // no other object of this engine has had it, nor will
  MemoryBlock* memoryBlock() const { return block_; }

 private:
  friend class Engine;
  friend class SceneObject;
  template <class T>
  friend class Ref;
  ObjectSlot* slot_ = nullptr;
  MemoryBlock* block_ = nullptr;
  std::uint32_t id_ = 0;
  bool ending_ = false;  // its last hooks have begun
};

[[noreturn]] void throwDeadReference();

// `if (ref)` answers "does it still exist". A destroyed object can still be read for about 30 seconds through `->`;
// after that, and when it is back in its pool, `->` throws. A Ref must not outlive the engine.
// Object is the first base of every T, so a Ref works where T is only declared.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) { set(reinterpret_cast<const Object*>(object)); }
  template <class U>
    requires std::derived_from<U, T>
  Ref(const Ref<U>& o) : slot_(o.slot_), generation_(o.generation_) {}
  void set(const Object* object) {
    slot_ = object ? object->slot_ : nullptr;
    generation_ = slot_ ? slot_->generation : 0;
  }
  explicit operator bool() const { return slot_ && slot_->generation == generation_ && slot_->alive; }
  T* get() const { return *this ? reinterpret_cast<T*>(slot_->object) : nullptr; }
  T* operator->() const {
    if (!slot_ || slot_->generation != generation_) [[unlikely]]
      throwDeadReference();
    return reinterpret_cast<T*>(slot_->object);
  }
  T& operator*() const { return *operator->(); }
  bool operator==(const Ref& o) const { return slot_ == o.slot_ && generation_ == o.generation_; }
  bool operator==(const T* object) const { return get() == object; }  // a dead reference equals none

 private:
  template <class U>
  friend class Ref;
  ObjectSlot* slot_ = nullptr;
  std::uint32_t generation_ = 0;
};
}  // namespace eng
