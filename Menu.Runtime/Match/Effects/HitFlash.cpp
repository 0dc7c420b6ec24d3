#include "Menu.Runtime/Match/Effects/HitFlash.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/Fading.h"

namespace Quarnel::Menu {
CLASS(HitFlash, eng::Component) { c.beside<eng::SpriteRenderer>(); }
void HitFlash::Play() {
  object().angle = 0;
  _rock = eng::punch(&object(), &eng::SceneObject::angle, 7, 0.3, 6);
  _light->sprite = get<eng::SpriteRenderer>()->sprite;
  _light->colour = _light->colour.withAlpha(1);
  _light->object().setActive(true);
  _fade = Fade(_light, 0, 0.25).then([light = eng::Ref<eng::SpriteRenderer>(_light)] { Common::Hide(light); });
}
}  // namespace Quarnel::Menu
