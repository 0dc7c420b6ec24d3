#pragma once
#include "Common/SceneObjectExtensions.h"
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"

namespace Quarnel::Menu {
class AnimationInvincibilityTank : public eng::Component {  // the shimmer of a tank that nothing can hurt
  DESCRIBED(AnimationInvincibilityTank)
 public:
  void StartFlash();
  void StopFlash() { Common::Hide(animator); }

 private:
  eng::Part<AnimationSpriteFrames> animator{this, "Invincible"};
};
}  // namespace Quarnel::Menu
