#pragma once
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"

namespace Quarnel::Menu {
class AnimationHitRocketFromSky : public eng::Component {  // stays where it began, whatever its parent does
  DESCRIBED(AnimationHitRocketFromSky)
 public:
  void PlayAnimation(std::function<void()> onComplete = {});

 protected:
  void update() override;

 private:
  eng::Part<AnimationSpriteFrames> animation{this, "Rocket"};
  eng::Vec3 startHitPoint;
};
}  // namespace Quarnel::Menu
