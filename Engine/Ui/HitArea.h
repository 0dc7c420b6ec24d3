// Tells what the pointer does on an object, which may also show nothing:
//
//   on(HitArea::of(portrait->object()).down, [this](const PointerEvent& e) { ... });
#pragma once
#include "Engine/Ui/Widget.h"

namespace eng {
class HitArea : public Widget {
  DESCRIBED(HitArea)
 public:
  static HitArea& of(SceneObject& object);  // makes one, if the object has none
  Event<PointerEvent> down, up, click, drag, enters, leaves, wheel;

  bool takesPointer() const override { return true; }
  bool pointer(const PointerEvent& event) override;
};
}  // namespace eng
