// The moves that most effects consist of. Each starts from what is there.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"

namespace Quarnel::Menu {
inline eng::Tween Fade(const eng::Ref<eng::SpriteRenderer>& renderer, float alpha, double seconds) {
  return eng::tween(
      renderer, [](eng::SpriteRenderer& r) { return static_cast<float>(r.colour.a) / 255; },
      [](eng::SpriteRenderer& r, float a) { r.colour = r.colour.withAlpha(a); }, alpha, seconds);
}
inline eng::Tween Scale(eng::SceneObject& object, float scale, double seconds) {
  return eng::tween(&object, &eng::SceneObject::scale, eng::Vec2{scale, scale}, seconds);
}
}  // namespace Quarnel::Menu
