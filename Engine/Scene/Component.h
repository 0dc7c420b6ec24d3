// Components make an object do things. Each is a class of its own with a line in a template, and overrides the hooks
// that it needs:
//
//   class Blinker : public eng::Component {
//     DESCRIBED(Blinker)
//     float seconds = 1;                  // the template may set it
//    private:
//     void becameActive() override { blinking = blink(); }
//     eng::Task<> blink();                // may use `this` after each wait
//     eng::Latest blinking;
//   };
//
// A constructor touches nothing but its own members: one instance of each class is made only to find its Parts.
#pragma once
#include "Engine/Scene/ClassInfo.h"
#include "Engine/Tasks/Task.h"

namespace eng {
class SceneObject;

class Component : public Object {
 public:
  static const ClassInfo& info();
  const ClassInfo& type() const { return *type_; }
  SceneObject& object() const { return *object_; }
  Component* next() const { return next_; }  // of the same object
  template <class T>
  T* get() const;  // the T beside it; none if there is none

  bool enabled() const { return enabled_; }  // switches all hooks from becameActive to becameInactive, nothing else
  void setEnabled(bool yes);
  bool active() const { return running_; }  // enabled, on an object that is active with all above it
  void remove();                            // ends this component alone, at the end of the frame

  // No more updates, until `wake` or until it becomes active again: what only waits should cost nothing. Whatever gives
  // it work has to wake it, so this suits where that is one function.
  void rest() { rests_ = true; }
  void wake();  // the updates go on in the next frame

  // Ends with this component; unlike `on`, not when it becomes inactive.
  Subscriptions& whileAlive() { return whileAlive_; }

 protected:
  virtual void created() {}  // in the call that makes the object; all fields and Parts are set, children came first
  virtual void reused() {}   // taken from a pool again, with references as they were at first
  virtual void becameActive() {}    // what happens from now on: on(...)
  virtual void display() {}         // what is shown: runs again after a change of anything that it has read
  virtual void started() {}         // once, in the first frame in which it is active, before its first update
  virtual void update() {}          // every frame
  virtual void lateUpdate() {}      // after all updates
  virtual void becameInactive() {}  // also before it is destroyed
  virtual void destroyed() {}       // at the end of the frame; whatever belongs to the object can still be read
  // A child or a component of the object came, went, or was switched on or off; or the object itself has another
  // parent. One class on an object may override this. It only takes note: the change is still under way.
  virtual void contentsChanged() {}

  // Follows a reactive value or event until this component becomes inactive; what `created` follows, it follows for
  // life.
  template <class S, class F>
  void on(S&& source, F handler) {
    (born_ ? whileActive_ : whileAlive_).on(std::forward<S>(source), std::move(handler));
  }
  // Lets a task run on, but not longer than this component lives, or than one use of it in a pool.
  void run(Task<> task) { tasks_ += std::move(task); }
  // The same for a task that is also kept: `search = untilDestroyed(find());` with a member `eng::Latest search`.
  Task<> untilDestroyed(Task<> task) {
    tasks_ += task;
    return task;
  }

 private:
  friend class Engine;
  friend class SceneObject;
  template <class S>
  friend struct Describer;
  // These stand in front, since the frame loop reads them of every component.
  bool enabled_ = true, born_ = false, running_ = false, started_ = false, removed_ = false;
  bool waits_ = false, ready_ = false;              // for the next frame's start stage; for updates since the last one
  bool rests_ = false;                              // wants none
  bool inUpdates_ = false, inLateUpdates_ = false;  // the engine's lists
  const ClassInfo* type_ = nullptr;
  SceneObject* object_ = nullptr;
  Component* next_ = nullptr;
  Subscriptions whileActive_, whileAlive_;
  Tasks tasks_;
};
}  // namespace eng

#include "Engine/Scene/SceneObject.h"
