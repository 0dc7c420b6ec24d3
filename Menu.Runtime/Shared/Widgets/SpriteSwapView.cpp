/*
 * Fades between two images by filling the one not in use and letting SwapSlots swap them.
 */
#include "Menu.Runtime/Shared/Widgets/SpriteSwapView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(SpriteSwapView, eng::Component) { c.field("_image1", &Self::_image1).field("_image2", &Self::_image2); }
eng::Tween SpriteSwapView::SetSprite(Sprite value, bool animated) {
  constexpr double kSeconds = 0.5;
  Init();
  // None gives -1, the first picture 0, later ones 1 and 0 in turn, so `next` equals `active` only
  // when nothing is shown and nothing comes.
  const int active = _slots.ActiveIndex(), next = !value ? -1 : active < 0 ? 0 : 1 - active;
  if (next == active)
    return {};
  if (next >= 0)
    (next == 0 ? _image1 : _image2)->sprite = std::move(value);
  return _slots.Show(next, SwapAnimation::Fade, animated ? kSeconds : 0);
}
}  // namespace Quarnel::Menu
