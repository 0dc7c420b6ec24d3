#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"

namespace Quarnel::Menu {
class HitFlash : public eng::Component {  // the picture beside it lights up and rocks under a hit
  DESCRIBED(HitFlash)
 public:
  void Play();

 private:
  eng::Part<eng::SpriteRenderer> _light{this, "Light"};  // lies over the picture, and glows
  eng::TweenSlot _rock, _fade;
};
}  // namespace Quarnel::Menu
