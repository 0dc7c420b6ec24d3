/*
 * Passes transparency and the right to be used on to what lies inside: alphas multiply, so 0.5
 * within 0.5 gives 0.25, and one group that is not interactable is enough to forbid use.
 */
#include "Engine/Ui/Group.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Group, Widget) {
  c.onObject().field("alpha", &Self::alpha).field("interactable", &Self::interactable);
  c.field("touchable", &Self::touchable);
}
Group& Group::of(SceneObject& object) {
  Group* found = object.get<Group>();
  return found ? *found : object.add<Group>();
}
void Group::enter(Inside& inside) const {
  inside.painter.alpha *= alpha.value;
  inside.interactable &= interactable.value;
}
// Begins at the object itself and skips disabled groups.
bool Group::allInteractable(const SceneObject& object) {
  for (const SceneObject* o = &object; o; o = o->parent())
    if (const Group* group = o->get<Group>(); group && group->enabled() && !group->interactable.value)
      return false;
  return true;
}
}  // namespace eng
