/*
 * Makes, resets and ends scene objects, and moves a value over time as a coroutine that takes one
 * step a frame.
 */
#include "Common/SceneObjectExtensions.h"
#include <algorithm>
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Common {
void SetLayerRecursively(eng::SceneObject& object, int layer) {
  object.layer = layer;
  for (eng::SceneObject* child = object.firstChild(); child; child = child->next())
    SetLayerRecursively(*child, layer);
}
void Reset(eng::SceneObject& object) {
  object.scale = {1, 1};
  object.position = {};
  object.angle = 0;
}
eng::SceneObject& CreateSceneObject(const eng::Template& from, eng::SceneObject& root, std::optional<int> layer) {
  eng::SceneObject& object = eng::Engine::current().make(from, &root);
  // Unlike Reset, this leaves the angle as the template has it.
  object.scale = {1, 1};
  object.position = {};
  if (layer)
    SetLayerRecursively(object, *layer);
  // Comes last, so that a copy of an inactive template becomes active with its size, place and
  // layer already set.
  object.setActive(true);
  return object;
}
void Destroy(eng::SceneObject& object, bool isImmediate) {
  if (isImmediate)
    return object.destroyAtOnce();
  object.setActive(false);
  object.destroy();
}
void DestroyAllChildren(eng::SceneObject& root, bool isImmediate) {
  for (eng::SceneObject* child : root.children())
    Destroy(*child, isImmediate);
}

eng::Task<> ChangeValueToDuration(float from, float to, float duration, std::function<void(float)> onValue,
                                  std::function<void()> onComplete) {
  for (float progress = 0; progress < 1;) {
    const float passed = static_cast<float>(eng::Context::current().clock.frameTime);
    // A duration of 0 or less ends at once instead of dividing. From 0 to 10 in 0.5 seconds, a
    // frame of 0.1 gives progress 0.2 and the value 2.
    progress = duration > 0 ? std::min(progress + passed / duration, 1.f) : 1;
    if (onValue)
      onValue(from + (to - from) * progress);
    co_await eng::nextFrame();
  }
  // The formula can miss `to` by rounding, so the exact value follows one frame after the last
  // step.
  if (onValue)
    onValue(to);
  if (onComplete)
    onComplete();
}
}  // namespace Quarnel::Common
