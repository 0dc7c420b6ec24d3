/*
 * Builds the shared moves from a few small tweens of alpha, scale, x and y. Most functions set the
 * starting value themselves and then hand back a tween or a sequence that leads to the resting
 * value. Slides and zooms go past their goal in one tween and come back in a second, shorter one.
 */
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include <algorithm>

namespace Quarnel::Menu::InterfaceAnimation {
using eng::Layout, eng::Sequence, eng::Tween, eng::tween, eng::Vec2;

namespace {
constexpr double kFade = 0.5, kThere = 0.3, kBack = 0.15;  // seconds
constexpr float kTooFar = 25, kCardWay = 200;

// A page 1920 wide goes to -2400, one 3000 wide to -3000.
float LeftOutside(const Layout& page) { return -std::max(2400.f, page.size().x); }  // in very wide windows as well
Tween Fade(eng::Group& group, float from, float to) {
  // Set before the tween begins, so a fade out jumps to full alpha first, even if the group was
  // half faded.
  group.alpha = from;
  return tween(&group, &eng::Group::alpha, to, kFade).inRealTime();
}
Tween Scale(Layout& layout, float to, double seconds) {
  return tween(&layout, &Layout::scale, Vec2{to, to}, seconds).inRealTime();
}
Tween MoveX(Layout& layout, float to, double seconds) {
  return tween(&layout, &Layout::x, &Layout::setX, to, seconds).inRealTime();
}
Tween MoveY(Layout& layout, float to, double seconds) {
  return tween(&layout, &Layout::y, &Layout::setY, to, seconds).inRealTime();
}
Sequence OneAfterTheOther(const Tween& first, const Tween& second) {
  Sequence both;
  both.append(first).append(second).inRealTime();
  return both;
}
// With the target at 100 and `from` at 200, the card starts at 300 and slides to 100. The slide
// takes 0.3 s and the joined fade 0.5 s, so the card is in place before it is fully opaque.
Sequence MovingCard(Layout& card, const Layout& target, float from) {
  card.setX(target.x() + from);
  Sequence all;
  all.append(MoveX(card, target.x(), kThere)).join(Fade(eng::Group::of(card.object()), 0, 1)).inRealTime();
  return all;
}
}  // namespace

Tween FadeInAnimation(eng::Group& group) { return Fade(group, 0, 1); }
Tween FadeOutAnimation(eng::Group& group) { return Fade(group, 1, 0); }
Tween FadeInAnimation(eng::Graphic& graphic) {
  graphic.setAlpha(0);
  return tween(&graphic, &eng::Graphic::alpha, &eng::Graphic::setAlpha, 1, kFade).inRealTime();
}
static void FadeInAs(eng::Graphic& text, eng::Colour colour) {
  text.setTint(colour);
  FadeInAnimation(text);
}
void FadeInBlackText(eng::Graphic& text) { FadeInAs(text, {0, 0, 0}); }
void FadeInWhiteText(eng::Graphic& text) { FadeInAs(text, {255, 255, 255}); }

Sequence ZoomInAnimation(Layout& layout) {
  layout.scale = Vec2{0, 0};
  return OneAfterTheOther(Scale(layout, 1.2f, kThere), Scale(layout, 1, kBack));
}
Sequence ZoomOutAnimation(Layout& layout) {
  // Sets no start: it grows from the present scale to 1.2 and then shrinks to 0, where the layout
  // stays.
  return OneAfterTheOther(Scale(layout, 1.2f, kBack), Scale(layout, 0, kThere));
}

Sequence MovingFromBottom(Layout& layout) {
  // A layout 600 high starts at -600, passes its place to 25 in 0.3 s and returns to 0 in 0.15 s.
  layout.setY(-layout.size().y);
  return OneAfterTheOther(MoveY(layout, kTooFar, kThere), MoveY(layout, 0, kBack));
}
Sequence MovingFromRight(Layout& layout) {
  layout.setX(layout.size().x);
  return OneAfterTheOther(MoveX(layout, -kTooFar, kThere), MoveX(layout, 0, kBack));
}
Sequence MovingFromLeft(Layout& layout) {
  layout.setX(LeftOutside(layout));
  return OneAfterTheOther(MoveX(layout, kTooFar, kThere), MoveX(layout, 0, kBack));
}
Sequence MovingToLeft(Layout& layout) {
  Sequence out;
  // Leaves from wherever the layout is, with no way back: x stays outside until something sets it
  // again.
  out.append(MoveX(layout, LeftOutside(layout), kThere)).inRealTime();
  return out;
}
Sequence MovingCardFromRight(Layout& card, const Layout& target) { return MovingCard(card, target, kCardWay); }
Sequence MovingCardFromLeft(Layout& card, const Layout& target) { return MovingCard(card, target, -kCardWay); }
}  // namespace Quarnel::Menu::InterfaceAnimation
