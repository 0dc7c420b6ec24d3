/*
 * Sets the alpha of the object's group to 0 at each activation and tweens it to 1 in real time.
 */
#include "Engine/Ui/FadeIn.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Group.h"

namespace eng {
CLASS(FadeIn, Component) { c.field("seconds", &Self::seconds); }

void FadeIn::becameActive() {
  Group& group = Group::of(object());
  group.alpha = 0;
  fade_ = tween(&group, &Group::alpha, 1, seconds).inRealTime();
}
}  // namespace eng
