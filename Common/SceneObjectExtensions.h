// Common ways to make, show and end objects of the scene.
#pragma once
#include <optional>
#include "Engine/Scene/Engine.h"

namespace Quarnel::Common {
void SetLayerRecursively(eng::SceneObject& object, int layer);
void Reset(eng::SceneObject& object);  // as its parent stands

// An active copy in the middle of `root`, whatever size and place the template has.
eng::SceneObject& CreateSceneObject(const eng::Template& from, eng::SceneObject& root, std::optional<int> layer = {});

// Deactivates them now; they go at the end of the frame.
void DestroyAllChildren(eng::SceneObject& root);
template <class T>
void DestroyAllChildrenByType(eng::SceneObject& root) {  // the objects with a T, here and below
  for (T* component : root.allBelow<T>()) {
    component->object().setActive(false);
    component->object().destroy();
  }
}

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
