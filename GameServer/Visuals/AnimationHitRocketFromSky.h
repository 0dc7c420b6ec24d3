#pragma once
#include "GameServer/Visuals/AnimationSpriteFrames.h"

namespace Quarnel::GameServer {
class AnimationHitRocketFromSky : public eng::Component {  // stays where it began, whatever its parent does
  DESCRIBED(AnimationHitRocketFromSky)
 public:
  void PlayAnimation(std::function<void()> onComplete = {});

 protected:
  void update() override;

 private:
  eng::Ref<AnimationSpriteFrames> animation;  // set by the template
  eng::Vec3 startHitPoint;
};
}  // namespace Quarnel::GameServer
