#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"

namespace Quarnel::Menu {
class SurvivalHitAnimation : public eng::Component {  // a tank lights up when the death zone hurts it
  DESCRIBED(SurvivalHitAnimation)
 public:
  void SetSprite(std::shared_ptr<const eng::Sprite> sprite) { spriteRenderer->sprite = std::move(sprite); }
  void PlaySurvivalHit();

 private:
  eng::Part<eng::SpriteRenderer> spriteRenderer{this, "."};  // the tank's picture once more
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu
