#include "Engine/Ui/Selectable.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Group.h"

namespace eng {
CLASS(Selectable, Widget) {
  c.field("look", &Self::look).field("usable", &Self::interactable).field("selected", &Self::selected);
  c.field("gotFocus", &Self::gotFocus).field("lostFocus", &Self::lostFocus);
}

bool Selectable::isUsable() const { return interactable() && Group::allInteractable(object()); }
bool Selectable::hasFocus() const { return the<Focus>().focused() == this; }
void Selectable::focus() { the<Focus>().focus(this); }
void Selectable::blur() {
  if (hasFocus())
    the<Focus>().focus(nullptr);
}
void Selectable::becameInactive() {
  hovered_ = pressed_ = false;
  blur();
}

State Selectable::touchedIn(bool usable) const {
  return !usable ? State::Off : !hovered_ ? State::Normal : pressed_ ? State::Pressed : State::Hover;
}
State Selectable::stateIn(bool usable) const {
  const State touched = touchedIn(usable);
  return selected.value && (touched == State::Normal || touched == State::Hover) ? State::Selected : touched;
}
void Selectable::enter(Inside& inside) const {
  inside.interactable &= interactable.value;
  const State state = stateIn(inside.interactable);
  inside.state = touchedIn(inside.interactable);
  if (const Look* l = look.value) {
    inside.colour = l->colourOf(state, inside.colour);
    if (state == State::Pressed)
      inside.shift.y -= l->sinks;
  }
  if (state == State::Off)
    inside.pictures = 0.4f;
}
static const std::string kVeil = "plate-white";
static void paintPlate(const Inside& inside, const std::string& name, float outside, Colour tint = {}) {
  const Painter& painter = inside.painter;
  const Rect& r = inside.rect;
  if (const Picture* picture = name.empty() ? nullptr : painter.pictures().find(name))
    painter.plate(*picture, {r.x - outside, r.y - outside, r.width + 2 * outside, r.height + 2 * outside}, tint);
}
void Selectable::paint(const Inside& inside) const {
  const Look* l = look.value;
  if (!l)
    return;
  const bool staysMarked = selected.value && !inside.interactable && l->has(State::Selected);
  const State state = staysMarked ? State::Selected : stateIn(inside.interactable);
  paintPlate(inside, l->plate(state), 0, l->tint.in(inside.colour));
  if (l->normal.empty() || l->has(state))
    return;
  if (state == State::Hover)  // a veil where no plate is drawn for a state
    paintPlate(inside, kVeil, 0, {255, 255, 255, 24});
  else if (state == State::Pressed || state == State::Off)
    paintPlate(inside, kVeil, 0, {16, 24, 29, static_cast<std::uint8_t>(state == State::Off ? 150 : 70)});
}
void Selectable::paintOver(const Inside& inside) const {
  const Look* l = look.value;
  if (!l)
    return;
  const State touched = touchedIn(inside.interactable);
  const bool answers = l->normal.empty() && (touched == State::Hover || touched == State::Pressed);  // no plate does
  if (selected.value || answers)
    paintPlate(inside, l->ring, 4);
  if (inside.showsFocus && hasFocus())
    paintPlate(inside, l->focus, 6);
}

bool Selectable::pointer(const PointerEvent& event) {
  const bool before = pressed_ && hovered_, over = hovered_;
  switch (event.kind) {
    case PointerEvent::Enter: hovered_ = true; break;
    case PointerEvent::Leave: hovered_ = false; break;
    case PointerEvent::Down: pressed_ = event.button == 0; break;
    case PointerEvent::Up:
    case PointerEvent::Cancel: pressed_ = false; break;
    default: break;
  }
  if (before != (pressed_ && hovered_) || over != hovered_)
    refresh(Affects::Picture);
  if (event.kind != PointerEvent::Click || event.button != 0)
    return event.kind == PointerEvent::Down;
  if (isUsable())
    press();
  return true;
}
}  // namespace eng
