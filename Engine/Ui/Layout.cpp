/*
 * Turns the edges of a template into anchors, a position and a size delta, and works out sizes and
 * places from them. Changes climb: refresh marks the layouts above as dirty on its way to the
 * canvas. Reading the state calls settled, which has the canvas bring the layout up to date. Sizes
 * go down: lay arranges the widgets of an object, has fit give its children the size that
 * wantedSize finds, and goes on into them. paint takes the same way with the sizes that lay
 * stored.
 */
#include "Engine/Ui/Layout.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Tree.h"

namespace eng {
CLASS(Layout, Widget) {
  c.onObject().field("left", &Self::left_).field("top", &Self::top_).field("right", &Self::right_);
  c.field("bottom", &Self::bottom_).field("fill", &Self::fill_).field("width", &Self::width);
  c.field("height", &Self::height).field("grow", &Self::grow).field("pivot", &Self::pivot_);
}

Layout& Layout::of(SceneObject& object) {
  Layout* found = object.get<Layout>();
  return found ? *found : object.add<Layout>();
}
Layout* Layout::parent() const {
  const SceneObject* above = object().parent();
  return above ? above->get<Layout>() : nullptr;
}
Canvas* Layout::canvas() const { return object().getAbove<Canvas>(); }

// ---- from the template's edges to the state
void Layout::created() {
  const auto edge = [](float own, float all) { return std::isnan(own) ? all : own; };
  const float low[] = {edge(left_, fill_.left), edge(bottom_, fill_.bottom)};
  const float high[] = {edge(right_, fill_.right), edge(top_, fill_.top)};
  const float start[] = {object().position.x, object().position.y}, pivot[] = {pivot_.x, pivot_.y};
  float anchors[2][2], positions[2], deltas[2];
  for (int i = 0; i < 2; ++i) {
    const bool fromLow = !std::isnan(low[i]), fromHigh = !std::isnan(high[i]);
    edged_[i] = fromLow || fromHigh;
    automatic_[i] = !(fromLow && fromHigh);
    anchors[0][i] = fromLow ? 0 : fromHigh ? 1 : 0.5f;
    anchors[1][i] = fromHigh ? 1 : anchors[0][i];
    // Left 10 and right 20 with a pivot of 0.5 give the delta -30 and the position -5: in a parent
    // of 200 the size is 170, and the left side lies at 10. With one edge the delta starts at 0,
    // and fit moves the pivot once it knows the size.
    deltas[i] = automatic_[i] ? 0 : -low[i] - high[i];
    positions[i] = fromLow ? low[i] + deltas[i] * pivot[i] : fromHigh ? -high[i] : start[i];
  }
  anchorMin_ = {anchors[0][0], anchors[0][1]};
  anchorMax_ = {anchors[1][0], anchors[1][1]};
  position_ = {positions[0], positions[1]};
  sizeDelta_ = {deltas[0], deltas[1]};
  angle.value = object().angle;
  scale.value = object().scale;
}

// ---- the state
const Layout& Layout::settled() const {
  if (Canvas* around = canvas())
    around->settle();
  return *this;
}
static bool replaced(Vec2& part, Vec2 value) { return std::exchange(part, value) != value; }
void Layout::setAnchorMin(Vec2 anchor) {
  // settled() comes first, since a pending fit must still use the old anchor; with the new one it
  // would shift the position by another amount.
  if (settled(), replaced(anchorMin_, anchor))
    refresh(Affects::Size);
}
void Layout::setAnchorMax(Vec2 anchor) {
  if (settled(), replaced(anchorMax_, anchor))
    refresh(Affects::Size);
}
void Layout::setPivot(Vec2 pivot) {
  if (settled(), replaced(pivot_, pivot))
    refresh(Affects::Picture);
}
const Layout& Layout::steady() const {
  // fit shifts the position by the growth times the pivot less the anchor. Where these are equal
  // on the automatic axes the shift is zero, and the position can be used without a layout.
  const bool grows =
      dirty_ && ((automatic_[0] && pivot_.x != anchorMin_.x) || (automatic_[1] && pivot_.y != anchorMin_.y));
  return grows ? settled() : *this;
}
void Layout::setAnchoredPosition(Vec2 position) {
  moves_ = true;
  if (steady(), replaced(position_, position))
    refresh(Affects::Picture);
}
void Layout::setSizes(Vec2 delta, Vec2 position) {
  // A size set by code ends the automatic one, or the next fit would replace it.
  automatic_[0] = automatic_[1] = false;
  const bool moved = replaced(position_, position);
  if (replaced(sizeDelta_, delta))
    refresh(Affects::Size);
  else if (moved)
    refresh(Affects::Picture);
}
void Layout::setSizeDelta(Vec2 delta) {
  settled();
  setSizes(delta, position_);
}

// ---- what follows from it
Vec2 Layout::size() const {
  if (isCanvas_)
    return get<Canvas>()->size();
  settled();
  if (object().active() && !dirty_)
    return size_;
  const Layout* above = parent();  // nobody sees it, so it was not laid out
  const Vec2 outer = above ? above->size() : Vec2();
  fit(outer);
  return sizeIn(outer);
}
void Layout::setSize(Vec2 size) {
  const Layout* above = parent();
  const Vec2 outer = above ? above->size() : Vec2();
  width = size.x;  // in a row or column this is what counts
  height = size.y;
  settled();
  // In a parent 200 wide with the anchors 0 and 1, a size of 150 becomes a delta of -50.
  setSizes(size - outer * (anchorMax_ - anchorMin_), position_);
}
Rect Layout::rect() const {
  const Vec2 own = size();
  return {-own.x * pivot_.x, -own.y * pivot_.y, own.x, own.y};
}
Vec2 Layout::offsetMin() const { return settled().position_ - sizeDelta_ * pivot_; }
Vec2 Layout::offsetMax() const { return settled().position_ + sizeDelta_ * (Vec2(1, 1) - pivot_); }
void Layout::setOffsetMin(Vec2 offset) {
  // The upper offset stays: with offsets of 10 and -20 and a pivot of 0.5, a new lower one of 30
  // gives the delta -50 and the position 5.
  const Vec2 delta = offsetMax() - offset;
  setSizes(delta, offset + delta * pivot_);
}
void Layout::setOffsetMax(Vec2 offset) {
  const Vec2 low = offsetMin(), delta = offset - low;
  setSizes(delta, low + delta * pivot_);
}
Vec2 Layout::pivotIn(Vec2 outer, Vec2 outerPivot) const {
  return outer * (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_ - outerPivot) + position_;
}
Vec2 Layout::localPosition() const {
  // Called for its effect: it also fits an object that is inactive, so that position_ is final
  // below.
  size();
  const Layout* above = parent();
  return above ? pivotIn(above->size(), above->pivot_) : position_;
}
void Layout::setLocalPosition(Vec2 position) { setAnchoredPosition(position_ + position - localPosition()); }

// ---- on the screen
Affine Layout::placement(Vec2 outer, Vec2 outerPivot) const {
  return Affine::of(pivotIn(outer, outerPivot), angle.value, scale.value);
}
Affine Layout::toScreen() const {
  if (isCanvas_)
    return get<Canvas>()->toScreen();
  size();
  const Layout* above = parent();
  return above ? above->toScreen() * placement(above->size(), above->pivot_) : placement({}, {});
}
std::optional<Vec2> Layout::fromScreen(Vec2 pixels) const {
  const Affine place = toScreen();
  if (place.area() == 0)
    return {};
  return place.inverse()(pixels);
}
std::array<Vec2, 4> Layout::corners() const {
  const Affine place = toScreen();
  const Rect r = rect();
  return {place({r.x, r.y}), place({r.x, r.top()}), place({r.right(), r.top()}), place({r.right(), r.y})};
}

// ---- changes
void Layout::contentsChanged() { refresh(Affects::Size); }
void Layout::refresh(Affects what) {
  // One that is dirty, and was not measured since, has told those above already.
  for (const SceneObject* o = &object(); o; o = o->parent()) {
    if (const Layout* l = what == Affects::Size ? o->get<Layout>() : nullptr) {
      // Once this was measured, those above may have used the answer, so the news has to climb
      // again.
      if (l->dirty_ && !l->isMeasured())
        return;
      l->dirty_ = true;
      l->free_ = l->narrow_ = {};
    }
    if (Canvas* around = o->get<Canvas>())
      return around->repaint();
  }
}

// ---- the layout
Vec2 Layout::wantedSize(float room) const {
  const float w = width.value, h = height.value;
  if (!std::isnan(w))
    room = w;
  Wish& wish = std::isinf(room) ? free_ : narrow_;
  if (wish.room != room) {
    Vec2 needs;
    if (std::isnan(w) || std::isnan(h)) {
      const auto need = [&](Vec2 own) { needs = {std::max(needs.x, own.x), std::max(needs.y, own.y)}; };
      bool wraps = true;
      eachWidget(object(), [&](Widget& widget) {
        need(widget.measure(room));
        wraps &= !widget.placesChildren();
      });
      // A widget that places the children is left to count them in its own measure. Otherwise the
      // largest child counts, not their sum.
      if (wraps)
        eachPlacedChild(object(), [&](const Layout& child) { need(child.wantedSize(room)); });
    }
    wish = {room, {std::isnan(w) ? needs.x : w, std::isnan(h) ? needs.y : h}};
  }
  return wish.size;
}
void Layout::fit(Vec2 outer) const {
  if (!automatic_[0] && !automatic_[1])
    return;
  const Vec2 stretch = outer * (anchorMax_ - anchorMin_);
  const auto take = [&](int axis, float wanted, float all, float& delta, float& position, float own, float anchor) {
    // With nothing inside and no edge on this axis, it takes the size of the parent. The stretch
    // between the anchors is taken off, because sizeIn adds it to the delta again.
    const float next = (wanted > 0 || edged_[axis] ? wanted : all) - (axis ? stretch.y : stretch.x);
    // Growing from 80 to 100 with pivot 0.5 and anchor 0 moves the position by 10. The same size
    // again moves it by 0, so fit can be repeated.
    position += (next - delta) * (own - anchor);  // the side at the anchor stays
    delta = next;
  };
  float room = stretch.x + sizeDelta_.x;
  if (automatic_[0]) {
    room = outer.x - std::abs(std::isnan(left_) ? 0 : left_) - std::abs(std::isnan(right_) ? 0 : right_);
    const float wanted = wantedSize(std::max(0.f, room)).x;
    take(0, wanted, outer.x, sizeDelta_.x, position_.x, pivot_.x, anchorMin_.x);
    room = stretch.x + sizeDelta_.x;
  }
  // The height comes second, since that of a wrapped text depends on the width found above.
  if (automatic_[1])
    take(1, wantedSize(room).y, outer.y, sizeDelta_.y, position_.y, pivot_.y, anchorMin_.y);
}
void Layout::place(float left, float top, Vec2 size) {
  anchorMin_ = anchorMax_ = {0, 1};
  sizeDelta_ = size;
  // y goes up while top counts down: left 10, top 20 and a size of 100 by 40 with the pivot in the
  // middle give 60 and -40.
  position_ = {left + size.x * pivot_.x, -top - size.y * (1 - pivot_.y)};
  automatic_[0] = automatic_[1] = false;
}
void Layout::lay(Vec2 size, std::vector<Ref<Layout>>& changed) {
  // A change of size further down would have marked this one too, so the whole branch can stay as
  // it is.
  if (!dirty_ && size == size_)
    return;
  if (std::exchange(size_, size) != size && resized.hasFollowers())
    changed.emplace_back(this);
  // Cleared before the widgets arrange, so that size() can answer them with the new size_, and a
  // refresh during it marks this one again.
  dirty_ = false;
  bool places = false;
  eachWidget(object(), [&](Widget& widget) {
    places |= widget.placesChildren();
    try {
      widget.arrange(size);
    } catch (...) {
      logError("{} on '{}' was not arranged: {}", widget.type().name, object().path(),
               textOf(std::current_exception()));
    }
  });
  eachChild(object(), [&](Layout& child) {
    if (!places || child.standsAlone())
      child.fit(size);
    child.lay(child.sizeIn(size), changed);
  });
}

// ---- painting
void Layout::paint(const Inside& around, Vec2 outer, Vec2 outerPivot) const {
  Inside inside = around;
  // The shift of the parent is used here and cleared below, so that it does not move the
  // grandchildren a second time.
  inside.painter.place = around.painter.place * Affine::of(around.shift) * placement(outer, outerPivot);
  inside.rect = {-size_.x * pivot_.x, -size_.y * pivot_.y, size_.x, size_.y};
  inside.shift = {};
  if (moves_)
    inside.painter.snap({inside.rect.x, inside.rect.y});
  // One without an area is not skipped, since its children may still lie in sight.
  if (inside.isClipped && size_.x > 0 && size_.y > 0 && !inside.painter.isSeen(inside.rect))
    return;
  eachWidget(object(), [&](Widget& widget) { widget.enter(inside); });
  if (inside.painter.alpha <= 0)
    return;
  bool clips = false;
  eachWidget(object(), [&](Widget& widget) {
    widget.paint(inside);
    clips |= widget.clips();
  });
  if (!clips)
    eachChild(object(), [&](Layout& child) { child.paint(inside, size_, pivot_); });
  else {
    // A copy, so that paintOver below is not cut by this clip. A rect of 100 by 40 lets its
    // children show within 116 by 56.
    Inside inner = inside;
    const Rect& r = inside.rect;  // with room for the rings around what is selected
    inner.painter.clip = inside.painter.clipped({r.x - 8, r.y - 8, r.width + 16, r.height + 16}).clip;
    inner.isClipped = true;
    eachChild(object(), [&](Layout& child) { child.paint(inner, size_, pivot_); });
  }
  eachWidget(object(), [&](Widget& widget) { widget.paintOver(inside); });
}
}  // namespace eng
