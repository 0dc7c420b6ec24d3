// One engine: its scene and its frame loop. Several may live in one process, each stepped by whoever owns it.
//
// The stages of a frame, in their order: the clocks move on; `receive` (network); early waits; `input`; `started`
// hooks; tasks whose wait is over; updates; `animate` (tweens); late updates; `send` (network); `draw`; waits for the
// end of the frame; destruction; a change of the scene. What is activated during the updates joins them in the next
// frame.
//
// An exception that leaves a hook is logged with the component and its place, and the loop goes on.
#pragma once
#include <array>
#include <deque>
#include <memory>
#include "Engine/Base/Context.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Template.h"

namespace eng {
enum class Stage {
  Receive,
  EarlyWaits,
  Input,
  Starts,
  Tasks,
  Updates,
  Animate,
  LateUpdates,
  Send,
  Draw,
  FrameEnd,
  Destruction
};
inline constexpr std::size_t kStages = 12;
const char* nameOf(Stage stage);

class Engine final : public Context {
 public:
  explicit Engine(std::shared_ptr<Library> library = {}, std::uint64_t seed = 1);
  ~Engine() override;
  static Engine& current() { return static_cast<Engine&>(Context::current()); }

  void step(double seconds);  // one frame, `seconds` of real time after the one before

  // Services take part in the frame through these: `whileAlive().on(engine.receive, [this] { ... })`.
  Stream<> receive, input, animate, send, draw;

  bool hasLibrary() const { return library_ != nullptr; }
  Library& library() const;  // throws without one
  std::size_t templatesRead() const { return library_ ? library_->count() : 0; }

  // ---- objects; without a parent they belong to the scene
  SceneObject& make(const Template& from, SceneObject* parent = nullptr);
  SceneObject& make(std::string_view name, SceneObject* parent = nullptr) { return make(library().load(name), parent); }
  SceneObject& makeInactive(const Template& from, SceneObject* parent = nullptr);  // whatever the template says
  SceneObject& makeEmpty(std::string name, SceneObject* parent = nullptr);
  template <class T>
  T* first() const {  // the first one on an active object
    return root_->getBelow<T>();
  }

  // For pools of instances. When a use ends, references from outside turn dead and tasks are cancelled; when the next
  // one begins, the references that the template set are as at first, and the `reused` hooks run.
  void endUse(SceneObject& instance);                  // makes it inactive
  void beginUse(SceneObject& instance);                // still inactive
  bool isReusable(const SceneObject& instance) const;  // nothing of it was destroyed or taken away

  // ---- scenes
  SceneObject& root() const { return *root_; }    // what is directly below it survives a change of the scene
  SceneObject& scene() const { return *scene_; }  // the root itself until a scene is loaded
  const std::string& sceneName() const { return sceneName_; }  // "1_Menu" for "scenes/1_Menu.xml"
  // Reads the scene's template now. At the end of the frame the old scene is destroyed, then the new one made; then the
  // task ends.
  Task<> changeScene(std::string_view name);

  double quarantine = 30;  // seconds of real time for which a destroyed object can still be read

  bool measures = false;  // then `spent` sums up the seconds that each stage has taken
  std::array<double, kStages> spent{};

 private:
  friend class Component;
  friend class SceneObject;
  struct Dead {
    Object* object;
    double until;         // in real time
    std::uint64_t frame;  // the lists of the frame loop may know it until the next one
  };
  struct NextScene {
    const Template* from = nullptr;
    std::string name;
    Completion<void> made;
  };
  void adopt(Object& object, MemoryBlock& block);
  SceneObject& build(const Template& from, SceneObject* parent, bool inactive);
  void connectParts(Component& component);
  void create(Component& component);
  void setRunning(Component& component, bool yes);
  void runStarts();
  void runUpdates(std::vector<Component*>& all, bool Component::* listed, void (Component::*hook)(), const char* name);
  void destroyMarked();
  void end(const std::vector<Object*>& roots);
  static bool destroyNewcomers(const SceneObject& to);  // what hooks have put below an object that has ended
  void freeDead();
  void free(Object& object);
  void enterNextScene();
  template <class F>
  void guarded(const Component& component, const char* hook, F call) const {
    try {
      call();
    } catch (...) {
      failed(component, hook);
    }
  }
  void failed(const Component& component, const char* hook) const;  // logs the exception that is being handled
  template <class F>
  void stage(Stage stage, F run);

  std::shared_ptr<Library> library_;
  std::deque<ObjectSlot> slots_;
  std::vector<ObjectSlot*> freeSlots_;
  std::uint32_t lastId_ = 0;
  SceneObject *root_ = nullptr, *scene_ = nullptr;
  std::string sceneName_;
  std::vector<Component*> starts_, startsNow_, updates_, lateUpdates_;
  std::vector<Object*> dying_;  // objects, and components that go alone
  std::deque<Dead> dead_;
  std::unique_ptr<NextScene> nextScene_;
};
}  // namespace eng
