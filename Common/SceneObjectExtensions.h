// Common ways to make, show and end objects of the scene.
#pragma once
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <functional>
#include <optional>
#include "Engine/Scene/Engine.h"

namespace Quarnel::Common {
void SetLayerRecursively(eng::SceneObject& object, int layer);
void Reset(eng::SceneObject& object);  // as its parent stands

// An active copy in the middle of `root`, whatever size and place the template has.
eng::SceneObject& CreateSceneObject(const eng::Template& from, eng::SceneObject& root, std::optional<int> layer = {});

template <class T>
T& CreateNewSceneObject(std::string name, bool dontDestroy) {  // an object with a T; it may outlive its scene
  auto& engine = eng::Engine::current();
  return engine.makeEmpty(std::move(name), dontDestroy ? &engine.root() : nullptr).add<T>();
}

// Deactivates them now; they go at the end of the frame, unless it shall be at once.
void Destroy(eng::SceneObject& object, bool isImmediate);
void DestroyAllChildren(eng::SceneObject& root, bool isImmediate = false);
template <class T>
void DestroyAllChildrenByType(eng::SceneObject& root, bool isImmediate = false) {  // those with a T, here and below
  std::vector<eng::Ref<T>> all;
  for (T* component : root.allBelow<T>())
    all.emplace_back(component);
  for (const auto& component : all)
    if (component)  // it may have gone with the one before
      Destroy(component->object(), isImmediate);
}

// Of objects, and of the objects of components; a reference that leads nowhere is left out.
inline eng::SceneObject& ObjectOf(eng::SceneObject& object) { return object; }
inline eng::SceneObject& ObjectOf(eng::Component& component) { return component.object(); }
void Show(const auto& reference, bool yes = true) {
  if (reference)
    ObjectOf(*reference).setActive(yes);
}
void Hide(const auto& reference) { Show(reference, false); }
bool IsShow(const auto& reference) { return reference && ObjectOf(*reference).active(); }
void ShowAll(const auto& references, bool yes = true) {
  for (const auto& reference : references)
    Show(reference, yes);
}
void HideAll(const auto& references) { ShowAll(references, false); }

// The nearest to the middle of the screen first, a screen's height counting as its width.
template <class T>
void SortingTilesForBetterVisuals(std::vector<T*>& items, eng::Vec2 screen) {
  const auto distance = [&](const T* item) {
    const auto at = item->object().worldPosition();
    return std::hypot((at.x - screen.x / 2) * screen.y / screen.x, at.y - screen.y / 2);
  };
  std::ranges::sort(items, {}, distance);
}

// A scene that a template names.
struct SceneReference {
  std::string scenePath;
  std::string SceneName() const { return std::filesystem::path(scenePath).stem(); }
};

// Calls `onValue` in each frame with a value on its way from one to the other.
eng::Task<> ChangeValueToDuration(float from, float to, float duration, std::function<void(float)> onValue,
                                  std::function<void()> onComplete = {});

// Sets a reference that leads nowhere: to the holder's own T, else to one below it, else to the first one of the
// scenes.
template <class T>
void FindAndSetInNotNull(const eng::Component& holder, eng::Ref<T>& field) {
  if (field)
    return;
  T* found = holder.get<T>();
  found = found ? found : holder.object().getBelow<T>();
  field = found ? found : eng::Engine::current().first<T>();
}
}  // namespace Quarnel::Common
