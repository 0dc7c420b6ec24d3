/*
 * Paints a bar from two pictures: the track over the whole rectangle, and on it the filling, as
 * wide as `value` asks.
 */
#include "Engine/Ui/Bar.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Bar, Graphic) { c.field("value", &Self::value).field("track", &Self::track).field("filling", &Self::filling); }
void Bar::paint(const Inside& inside) const {
  Painter painter = inside.painter;
  painter.alpha *= inside.pictures;
  const Picture* below = painter.pictures().find(track.value);
  const Picture* above = painter.pictures().find(filling.value);
  if (below)
    painter.plate(*below, inside.rect);
  const float shown = std::clamp(value.value, 0.f, 1.f);
  if (!above || shown <= 0)
    return;
  Rect part = inside.rect;  // never narrower than its round ends
  // With a width of 240 and an edge of 8, a value of 0.5 gives 120, and 0.01 gives 16 instead of
  // 2.4.
  part.width = std::max(part.width * shown, std::min(part.width, 2 * above->edge));
  painter.plate(*above, part, colour.value.in(inside.colour));
}
}  // namespace eng
