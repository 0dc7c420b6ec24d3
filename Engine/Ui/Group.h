// Transparency and the right to be used, for an object of the interface and everything in it. Templates write them as
// attributes of the object.
#pragma once
#include "Engine/Ui/Live.h"

namespace eng {
class Group final : public Widget {
  DESCRIBED(Group)
 public:
  static Group& of(SceneObject& object);  // makes one, if the object has none
  Shown<float> alpha{this, 1};
  Shown<bool> interactable{this, true};
  Shown<bool> touchable{this, true};  // else the pointer goes through to what lies below

  void enter(Inside& inside) const override;
  static bool allInteractable(const SceneObject& object);  // with all groups around it
};
}  // namespace eng
