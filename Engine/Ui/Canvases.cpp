/*
 * Keeps the active canvases sorted by order and finds the layouts under a point that take the
 * pointer. For that it goes down each tree from the topmost canvas, turning the point into the
 * coordinates of each child.
 */
#include "Engine/Ui/Canvases.h"
#include <algorithm>
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Tree.h"

namespace eng {
Canvases::Canvases() {  // their texts may use all colours of the theme
  if (const Engine& engine = Engine::current(); engine.hasLibrary())
    for (const auto& [name, colour] : engine.library().colours())
      the<MarkupColours>().named[name] = colour;
}
void Canvases::add(Canvas& canvas) {
  // Behind its equals: a new 5 among 0, 5, 5, 9 comes before the 9.
  all_.insert(std::ranges::upper_bound(all_, canvas.order.value, {}, [](Canvas* c) { return c->order.value; }),
              &canvas);
}
void Canvases::remove(Canvas& canvas) {
  std::erase(all_, &canvas);
  uncovers_ = true;
}
void Canvases::settle() const {
  for (std::size_t i = 0; i < all_.size(); ++i)  // a follower of sizes may open or close one
    all_[i]->settle();
}
// Only looks at the `repaint_` flags; `Canvas::changed` is what clears them.
bool Canvases::changed() { return std::exchange(uncovers_, false) || std::ranges::any_of(all_, &Canvas::repaint_); }

void Canvases::collect(const Layout& layout, Vec2 local, std::vector<Layout*>& found) {
  // The pivot is at 0, 0: a size of 200 by 100 with the pivot at 0.5, 0.5 begins at -100, -50.
  const Vec2 size = layout.size_, corner = -(size * layout.pivot_);
  const bool within = Rect{corner.x, corner.y, size.x, size.y}.contains(local);
  bool takes = false, clips = false, touchable = true;
  eachWidget(layout.object(), [&](Widget& widget) {
    takes |= widget.takesPointer();
    clips |= widget.clips();
    if (const Group* group = &widget.type() == &Group::info() ? static_cast<Group*>(&widget) : nullptr)
      touchable &= group->touchable.value;
  });
  // Ends the whole branch. Without clipping, children that stick out of their parent are still
  // found.
  if (!touchable || (clips && !within))
    return;
  // From the last child back, and the layout itself after them, so that `found` begins with the
  // topmost.
  for (SceneObject* c = layout.object().lastChild(); c; c = c->previous())
    if (c->activeSelf()) {
      const Layout& child = Layout::of(*c);
      const Affine place = child.placement(size, layout.pivot_);
      // An inner canvas is in `all_` itself and would be found twice. A placement without area has
      // no inverse.
      if (!child.isCanvas() && place.area() != 0)
        collect(child, place.inverse()(local), found);
    }
  if (within && takes)
    found.push_back(const_cast<Layout*>(&layout));
}
std::vector<Layout*> Canvases::under(Vec2 pixels) const {
  settle();
  std::vector<Layout*> found;
  for (std::size_t i = all_.size(); i-- > 0;)
    collect(all_[i]->layout(), all_[i]->toScreen().inverse()(pixels), found);
  return found;
}
}  // namespace eng
