#include "Common/SceneObjectExtensions.h"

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
  object.scale = {1, 1};
  object.position = {};
  if (layer)
    SetLayerRecursively(object, *layer);
  object.setActive(true);
  return object;
}
void DestroyAllChildren(eng::SceneObject& root) {
  for (eng::SceneObject* child : root.children()) {
    child->setActive(false);
    child->destroy();
  }
}
}  // namespace Quarnel::Common
