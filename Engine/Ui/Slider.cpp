#include "Engine/Ui/Slider.h"
#include <algorithm>
#include <cmath>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Window/Input.h"

namespace eng {
CLASS(Slider, Selectable) {
  c.field("minimum", &Self::minimum).field("maximum", &Self::maximum).field("value", &Self::value);
  c.field("whole", &Self::whole).field("clicks", &Self::clicks).field("changed", &Self::changed);
}
static constexpr float kKnob = 48, kTrack = 16;  // how wide and how high they are

float Slider::allowed(float v) const {
  v = std::clamp(whole ? std::round(v) : v, minimum.value, std::max(minimum.value, maximum.value));
  return std::isnan(v) ? minimum.value : v;
}
float Slider::share() const {
  const float all = maximum.value - minimum.value;
  return all > 0 ? (value.value - minimum.value) / all : 0;
}
void Slider::created() { told_ = value.value = allowed(value.value); }
void Slider::refresh(Affects what) {
  Selectable::refresh(what);
  if (const float fits = allowed(value.value); fits == told_)
    value.value = fits;
  else if (fits != value.value)
    value = fits;  // comes here again, and tells of it
  else
    changed(told_ = fits);
}
void Slider::setQuietly(float v) {
  told_ = allowed(v);
  value = told_;
}
void Slider::moveTo(float v) {
  const auto steps = [this] { return std::round((value.value - minimum.value) / step()); };
  const float before = steps();
  value = allowed(v);
  if (clicks && before != steps())
    the<Interaction>().clicked();
}
bool Slider::key(const InputEvent& event) {
  const int way = event.key == Key::RightArrow ? 1 : event.key == Key::LeftArrow ? -1 : 0;
  if (!way || event.kind == InputEvent::Text)
    return false;
  moveTo(value.value + static_cast<float>(way) * step());
  return true;
}
bool Slider::pointer(const PointerEvent& event) {
  const bool meant = Selectable::pointer(event);
  if (event.button != 0 || !isUsable() || (event.kind != PointerEvent::Down && event.kind != PointerEvent::Drag))
    return meant;
  if (const auto at = layout().fromScreen(event.at)) {
    const Rect r = layout().rect();
    moveTo(minimum.value +
           (maximum.value - minimum.value) * (at->x - r.x - kKnob / 2) / std::max(1.f, r.width - kKnob));
  }
  return true;
}
void Slider::paint(const Inside& inside) const {
  const Painter& painter = inside.painter;
  const Rect& r = inside.rect;
  const auto plate = [&](const char* name, const Rect& at, Colour tint) {
    if (const Picture* picture = painter.pictures().find(name))
      painter.plate(*picture, at, tint);
  };
  const float x = r.x + share() * (r.width - kKnob), middle = r.centre().y;
  plate("bar-track", {r.x, middle - kTrack / 2, r.width, kTrack}, {});
  plate("bar-fill", {r.x, middle - kTrack / 2, x - r.x + kKnob / 2, kTrack}, inside.colour);
  if (whole)
    paintMarks(inside);
  Inside knob = inside;
  knob.rect = {x, r.y, kKnob, r.height};
  Selectable::paint(knob);
}
void Slider::paintMarks(const Inside& inside) const {  // below each place where the knob may stand
  constexpr float kWide = 4, kHigh = 12;
  const Rect& r = inside.rect;
  const float steps = maximum.value - minimum.value, apart = (r.width - kKnob) / steps;
  if (steps <= 0 || apart < 4 * kWide)
    return;
  Painter faint = inside.painter;
  faint.alpha *= 0.3f;
  for (float i = 0; i <= steps; ++i)
    faint.box({r.x + (kKnob - kWide) / 2 + i * apart, r.y - 4 - kHigh, kWide, kHigh}, inside.colour);
}
void Slider::paintOver(const Inside& inside) const {
  const Rect& r = inside.rect;
  Inside knob = inside;
  knob.rect = {r.x + share() * (r.width - kKnob), r.y, kKnob, r.height};
  Selectable::paintOver(knob);
}
}  // namespace eng
