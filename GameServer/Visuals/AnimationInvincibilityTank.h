#pragma once
#include "GameServer/Visuals/AnimationSpriteFrames.h"

namespace Quarnel::GameServer {
class AnimationInvincibilityTank : public eng::Component {  // the shimmer of a tank that nothing can hurt
  DESCRIBED(AnimationInvincibilityTank)
 public:
  void StartFlash();
  void StopFlash() { Show(animator, false); }

 private:
  eng::Ref<AnimationSpriteFrames> animator;  // set by the template
};
}  // namespace Quarnel::GameServer
