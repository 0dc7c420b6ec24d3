// Lets its object and all in it appear softly whenever it becomes active.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace eng {
class FadeIn : public Component {
  DESCRIBED(FadeIn)
 public:
  double seconds = 0.2;

 private:
  void becameActive() override;
  TweenSlot fade_;
};
}  // namespace eng
