/*
 * Runs the frame loop, switches components on and off, and changes scenes. setRunning queues a
 * component in starts_; runStarts calls its `started` once, marks it ready and lists it;
 * runUpdates calls the listed ones and drops those that have stopped or rest. A step puts its
 * engine in scope first, so that hooks find it as the current one. Exceptions are caught around
 * each hook and again around each stage, so a failure costs at most the rest of its stage.
 */
#include "Engine/Scene/Engine.h"
#include <algorithm>
#include <new>
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Tasks/Workers.h"

namespace eng {
const char* nameOf(Stage stage) {
  constexpr std::array<const char*, kStages> names{"receive", "early waits", "input",     "starts",
                                                   "tasks",   "updates",     "animate",   "late updates",
                                                   "send",    "draw",        "frame end", "destruction"};
  return names[static_cast<std::size_t>(stage)];
}

Engine::Engine(std::shared_ptr<Library> library, std::uint64_t seed) : library_(std::move(library)) {
  completeClasses();
  clock.wall = std::chrono::system_clock::now();
  random = Random(seed);
  Scope scope(this);
  service<LostFailures>();  // made first, so that they end last
  service<Waits>();
  // scene_ is still null here, so makeEmpty leaves the root without a parent.
  root_ = &makeEmpty("");
  root_->active_ = true;
  scene_ = root_;
}
Engine::~Engine() {
  Scope scope(this);
  service<Workers>().end();  // while all that it may use is there
  nextScene_.reset();
  root_->destroyAtOnce();
  // Hooks may put new objects below the root while it ends, so this goes round until none of them
  // is left alive there.
  do
    destroyMarked();
  while (destroyNewcomers(*root_));
  endServices();
  // Neither the quarantine nor pins count any more.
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
  // With a scale of 0.5, a step of 0.02 moves time by 0.01 but realTime by 0.02; the quarantine
  // counts in the latter.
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
void Engine::failed(const Component& c, const char* hook) const {
  // Works only while an exception is being handled, as in guarded: `throw` raises it again to sort
  // it by type. Cancelled is dropped in silence.
  try {
    throw;
  } catch (const Cancelled&) {
  } catch (...) {
    log.write(LogLevel::Error, fmt::format("{}.{} on '{}': {}", c.type().name, hook, c.object().path(),
                                           textOf(std::current_exception())));
  }
}
void Engine::runStarts() {
  // Hooks that activate components push to starts_, which would upset a loop over it. What they
  // push now starts in the next frame.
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
  constexpr std::size_t kAhead = 4;  // are fetched from memory while others run
  std::size_t kept = 0;
  for (std::size_t i = 0; i < all.size(); ++i) {  // grows only in runStarts
    Component* c = all[i];
    __builtin_prefetch(all[std::min(i + kAhead, all.size() - 1)]);
    // A component that was switched off and on again is listed but not ready: it keeps its place
    // and waits for runStarts, where the listed flag prevents a second entry.
    if (c->ready_ && !c->rests_)
      guarded(*c, name, [&] { (c->*hook)(); });
    if (c->running_ && !c->rests_)
      all[kept++] = c;
    else
      c->*listed = false;
  }
  all.resize(kept);
}

void Engine::setRunning(Component& c, bool yes) {
  if (c.running_ == yes)
    return;
  c.running_ = yes;
  c.ready_ = c.rests_ = false;
  c.object_->changed();
  if (!yes) {
    guarded(c, "becameInactive", [&] { c.becameInactive(); });
    c.whileActive_.clear();
    return;
  }
  guarded(c, "becameActive", [&] { c.becameActive(); });
  // running_ is asked again because becameActive may have switched the component off.
  if (c.type_->hasDisplay && c.running_)
    guarded(c, "display", [&] { c.whileActive_.show([&c] { c.display(); }); });
  // On, off and on again before the next runStarts leaves one entry, since waits_ stays set.
  if (c.running_ && !std::exchange(c.waits_, true))
    starts_.push_back(&c);
}

// ---- scenes
Task<> Engine::changeScene(std::string_view name) {
  const Template& from = library().load(name);
  // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole name is kept.
  const auto file = name.substr(name.rfind('/') + 1);
  nextScene_ = std::make_unique<NextScene>(&from, std::string(file.substr(0, file.rfind('.'))));
  return nextScene_->made.task();
}
void Engine::enterNextScene() {
  if (!nextScene_)
    return;
  // Taken out first, so that a hook of the new scene can ask for another change; that one waits
  // for the end of the next frame.
  const auto next = std::move(nextScene_);
  if (scene_ != root_) {
    scene_->destroy();
    scene_ = root_;
    // The hooks of the old scene's end run here, before anything of the new one exists. scene_ is
    // already the root, so what they make without a parent goes there.
    destroyMarked();
  }
  sceneName_ = next->name;
  scene_ = &makeEmpty(next->name);
  make(*next->from);
  next->made.set();
}
}  // namespace eng
