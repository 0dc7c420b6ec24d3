#include "Menu.Runtime/Match/Tanks/SurvivalHitAnimation.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/Fading.h"

namespace Quarnel::Menu {
CLASS(SurvivalHitAnimation, eng::Component) {}
void SurvivalHitAnimation::PlaySurvivalHit() {
  object().setActive(true);
  eng::Sequence flash;
  flash.append(Fade(spriteRenderer, 0.6f, 0.2)).append(Fade(spriteRenderer, 0, 0.2));
  _tween = flash.call([this] { object().setActive(false); });
}
}  // namespace Quarnel::Menu
