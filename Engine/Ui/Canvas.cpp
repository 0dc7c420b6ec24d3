/*
 * Enters a canvas at `Screen` and `Canvases` while it is active, and keeps its layout fitting the
 * screen. `changed` and `paint` both call `settle` first, so sizes are up to date before anything
 * is drawn.
 */
#include "Engine/Ui/Canvas.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/Panes.h"

namespace eng {
CLASS(Canvas, Widget) {
  c.field("order", &Self::order).field("colour", &Self::colour).field("keys", &Self::keys).field("wide", &Self::wide);
}

void Canvas::created() {
  layout().isCanvas_ = true;
  scale_ = the<Screen>().scale();
}
void Canvas::becameActive() {
  shownOrder_ = order.value;
  the<Screen>().add(*this, shownOrder_);
  the<Canvases>().add(*this);
  the<Interaction>();  // hears of the player from now on
  repaint_ = true;
}
void Canvas::becameInactive() {
  the<Screen>().remove(*this);
  the<Canvases>().remove(*this);
}
void Canvas::refresh(Affects what) {
  // `Canvases` looks at the order only when a canvas is added, so a new order means leaving and
  // entering again.
  if (active() && order.value != shownOrder_) {
    becameInactive();
    becameActive();
  }
  Widget::refresh(what);
}

// In units: 1080 pixels at a scale of 1.5 are 720.
Vec2 Canvas::size() const { return the<Screen>().size() / the<Screen>().scale(); }
Affine Canvas::toScreen() const {
  const Screen& screen = the<Screen>();
  return Affine::of(screen.size() / 2, 0, {screen.scale(), screen.scale()});
}
void Canvas::settle() {
  if (settling_ || !active())
    return;
  if (const float now = the<Screen>().scale(); std::exchange(scale_, now) != now)
    for (Label* text : object().allBelow<Label>())
      text->refresh(Affects::Size);
  if (const bool now = the<Screen>().isTall(); std::exchange(isTall_, now) != now)
    for (Panes* panes : object().allBelow<Panes>())
      panes->refresh(Affects::Size);
  settling_ = true;
  Layout& root = layout();
  // Eight rounds at most, so followers that keep changing each other's sizes can't hold up the
  // frame.
  for (int i = 0; i < 8 && (root.dirty_ || root.size_ != size()); ++i) {  // a follower of sizes may change others
    // A follower may destroy layouts that are still to be told, hence `Ref` and the check before
    // each call.
    std::vector<Ref<Layout>> resized;
    root.lay(size(), resized);
    // Off during the callbacks, so that a follower may call `settle` itself and get current sizes;
    // while `lay` runs, such a call returns at once.
    settling_ = false;
    for (const Ref<Layout>& one : resized)
      if (one)
        try {
          one->resized(one->size_);
        } catch (...) {
          logError("After '{}' had another size: {}", one->object().path(), textOf(std::current_exception()));
        }
    settling_ = true;
  }
  settling_ = false;
}

bool Canvas::changed() {
  // Before the flag is read, because laying out may ask for a repaint.
  settle();
  return std::exchange(repaint_, false);
}
void Canvas::paint(const Painter& painter) {
  settle();
  const Layout& root = layout();
  Inside inside{.painter = painter.inside(toScreen()), .colour = colour.value};
  inside.showsFocus = the<Focus>().isShown();
  root.paint(inside, {}, {});
}
}  // namespace eng
