#include "Engine/Ui/ScrollView.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Tree.h"

namespace eng {
CLASS(ScrollView, Widget) { c.field("sideways", &Self::sideways).field("scrolled", &Self::scrolled); }

static constexpr float kNotch = 96;     // units for each notch of the wheel
static constexpr float kFollow = 18;    // how fast the contents go to where the wheel wants them, per second
static constexpr float kFriction = 4;   // of what goes on by itself, per second
static constexpr double kMarkTime = 1;  // seconds for which the mark at the edge stays

Layout* ScrollView::content() const {
  SceneObject* first = object().firstChild();
  return first ? &Layout::of(*first) : nullptr;
}
float ScrollView::range() const {
  layout().size();  // settles
  return std::max(0.f, length_ - view_);
}
float ScrollView::offset() const {
  layout().size();
  return offset_;
}
float ScrollView::length() const {
  layout().size();
  return length_;
}
float ScrollView::position() const {
  const float all = range();
  return all > 0 ? 1 - offset_ / all : 1;
}

Vec2 ScrollView::measure(float room) {
  const Layout* inner = content();
  return inner ? inner->wantedSize(room) : Vec2();
}
float ScrollView::contentLength(Vec2 size) {
  const Layout* inner = content();
  return inner ? along(inner->wantedSize(sideways ? kAnyRoom : size.x)) : 0;
}
void ScrollView::arrange(Vec2 size) {
  view_ = along(size);
  length_ = contentLength(size);
  const float end = std::max(0.f, length_ - view_);
  offset_ = std::clamp(offset_, 0.f, end);
  target_ = std::clamp(target_, 0.f, end);
  place(size);
  moved();
}
void ScrollView::place(Vec2 size) {
  Layout* inner = content();
  if (!inner)
    return;
  inner->moves();
  sideways ? inner->place(-offset_, 0, {std::max(length_, size.x), size.y})
           : inner->place(0, -offset_, {size.x, std::max(length_, size.y)});
}
void ScrollView::put(float offset) {
  offset = std::clamp(offset, 0.f, range());
  if (offset == offset_)
    return;
  offset_ = offset;
  shownUntil_ = Context::current().clock.realTime + kMarkTime;
  place(layout().size());  // without a new layout
  moved();
  refresh(Affects::Picture);
  scrolled();
}
void ScrollView::scrollTo(float offset, Pace pace) {
  speed_ = 0;
  target_ = std::clamp(offset, 0.f, range());
  if (pace == AtOnce)
    put(target_);
}
void ScrollView::reveal(const Layout& inside) {
  const auto corners = inside.corners();
  const auto low = layout().fromScreen(corners[0]), high = layout().fromScreen(corners[2]);
  if (!low || !high)
    return;
  const Rect r = layout().rect();
  const float before = sideways ? r.x - low->x : high->y - r.top(),
              after = sideways ? high->x - r.right() : r.y - low->y;
  if (before > 0)
    scrollTo(offset_ - before, Softly);
  else if (after > 0)
    scrollTo(offset_ + after, Softly);
}

void ScrollView::update() {
  const Clock& clock = Context::current().clock;
  const auto seconds = static_cast<float>(clock.realTime - std::exchange(last_, clock.realTime));
  if (held_)
    return;
  if (speed_ != 0) {
    put(offset_ + speed_ * seconds);
    target_ = offset_;
    speed_ *= std::exp(-kFriction * seconds);
    if (std::abs(speed_) < 8 || offset_ <= 0 || offset_ >= range())
      speed_ = 0;
  } else if (offset_ != target_) {
    const float left = target_ - offset_;
    put(std::abs(left) < 0.5f ? target_ : offset_ + left * (1 - std::exp(-kFollow * seconds)));
  }
  if (shownUntil_ > 0 && clock.realTime > shownUntil_) {
    shownUntil_ = 0;
    refresh(Affects::Picture);
  }
}
bool ScrollView::pointer(const PointerEvent& event) {
  const float scale = the<Screen>().scale();
  const float way = sideways ? -event.moved.x : event.moved.y;  // y points up, the offset down
  const double now = Context::current().clock.realTime;
  switch (event.kind) {
    case PointerEvent::Wheel: {
      const float notches = sideways && event.moved.x != 0 ? event.moved.x : -event.moved.y;
      const float wanted = std::clamp(target_ + notches * kNotch, 0.f, range());
      if (wanted == target_)
        return false;
      scrollTo(wanted, Softly);
      return true;
    }
    case PointerEvent::Down:
      speed_ = 0;
      target_ = offset_;
      return false;
    case PointerEvent::Drag:
      if (const Vec2 all = event.at - event.from; !held_ && std::abs(along(all)) < std::abs(all.x + all.y - along(all)))
        return false;  // across: meant for one further out
      if (range() <= 0)
        return false;
      held_ = true;
      if (now > dragged_)
        speed_ = speed_ / 2 + way / scale / static_cast<float>(now - std::exchange(dragged_, now)) / 2;
      put(offset_ + way / scale);
      target_ = offset_;
      return true;
    case PointerEvent::Up:
    case PointerEvent::Cancel:
      held_ = false;
      if (now - dragged_ > 0.1)  // it had come to rest
        speed_ = 0;
      return false;
    default: return false;
  }
}

void ScrollView::paintOver(const Inside& inside) const {
  if (length_ <= view_ || shownUntil_ <= 0)
    return;
  const float size = std::max(32.f, view_ * view_ / length_), at = (view_ - size) * offset_ / (length_ - view_);
  const Rect& r = inside.rect;
  const Rect mark = sideways ? Rect{r.x + at, r.y, size, 4} : Rect{r.right() - 4, r.top() - at - size, 4, size};
  inside.painter.box(mark, Colour{255, 255, 255, 96});
}
}  // namespace eng
