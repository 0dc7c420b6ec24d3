// The pictures of a bullet: it flies, then its hit is seen. Stands beside its NetworkBullet.
#pragma once
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"
#include "Menu.Runtime/Match/Tanks/BulletRender.h"

namespace Quarnel::Menu {
class BulletView : public eng::Component {
  DESCRIBED(BulletView)
 protected:
  void created() override;

 private:
  eng::Ref<BulletRender> bulletRender;  // these five: set by the template
  eng::Ref<eng::SceneObject> bulletSpriteContent;
  eng::Ref<AnimationSpriteFrames> animationHit, animationHitLuck, animationRicochet;
};
}  // namespace Quarnel::Menu
