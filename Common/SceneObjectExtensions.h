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

// Of objects and components that may have gone.
void Show(const eng::Ref<eng::SceneObject>& object);
void Hide(const eng::Ref<eng::SceneObject>& object);
template <class T>
bool IsShow(const eng::Ref<T>& component) {
  return component && component->object().active();
}
void ShowAll(const std::vector<eng::Ref<eng::SceneObject>>& objects);
void HideAll(const std::vector<eng::Ref<eng::SceneObject>>& objects);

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
