#include "Engine/Ui/Panes.h"
#include <algorithm>
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Tree.h"

namespace eng {
CLASS(Panes, Widget) { c.field("down", &Self::down).field("gap", &Self::gap); }

bool Panes::isStacked() const { return down.value != the<Screen>().isTall(); }
Vec2 Panes::measure(float) {
  Vec2 all;
  float gaps = -gap.value;
  eachPlacedChild(object(), [&](const Layout& pane) {
    const Vec2 one = pane.wantedSize();
    all = isStacked() ? Vec2{std::max(all.x, one.x), all.y + one.y} : Vec2{all.x + one.x, std::max(all.y, one.y)};
    gaps += gap.value;
  });
  (isStacked() ? all.y : all.x) += std::max(0.f, gaps);
  return all;
}
void Panes::arrange(Vec2 size) {
  const bool stacked = isStacked();
  const auto own = [&](const Layout& pane) { return stacked ? pane.height.value : pane.width.value; };
  const auto part = [](const Layout& pane) { return pane.grow.value > 0 ? pane.grow.value : 1; };
  float left = (stacked ? size.y : size.x) + gap.value, parts = 0;
  eachPlacedChild(object(), [&](const Layout& pane) {
    left -= gap.value + (std::isnan(own(pane)) ? 0 : own(pane));
    parts += std::isnan(own(pane)) ? part(pane) : 0;
  });
  float at = 0;
  eachPlacedChild(object(), [&](Layout& pane) {
    const float length = std::isnan(own(pane)) ? std::max(0.f, left) * part(pane) / parts : own(pane);
    if (stacked)
      pane.place(0, at, {size.x, length});
    else
      pane.place(at, 0, {length, size.y});
    at += length + gap.value;
  });
}
}  // namespace eng
