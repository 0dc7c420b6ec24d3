#include "Menu.Runtime/Match/Bonuses/AnimationHitRocketFromSky.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(AnimationHitRocketFromSky, eng::Component) {}
void AnimationHitRocketFromSky::PlayAnimation(std::function<void()> onComplete) {
  startHitPoint = object().worldPosition();
  object().setActive(true);
  Common::Show(animation);
  animation->Play([this, onComplete = std::move(onComplete)] {
    object().setActive(false);
    if (onComplete)
      onComplete();
  });
}
void AnimationHitRocketFromSky::update() { object().setWorldPosition(startHitPoint); }
}  // namespace Quarnel::Menu
