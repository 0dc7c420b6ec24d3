/*
 * Switches toggles and lets a group turn the others off. An assignment to `on` reaches refresh,
 * which shows the state, tells the group if it went on, and then raises `changed`. The others go
 * through their own refresh, but going off does not call the group again, so it ends there.
 */
#include "Engine/Ui/Toggle.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/ToggleGroup.h"

namespace eng {
CLASS(Toggle, Selectable) { c.field("on", &Self::on).field("changed", &Self::changed); }
CLASS(ToggleGroup, Component) { c.field("mayBeEmpty", &Self::mayBeEmpty); }

ToggleGroup* Toggle::group() const { return object().getAbove<ToggleGroup>(); }
void Toggle::created() {
  told_ = on.value;
  show(0);
}
void Toggle::show(double seconds) {
  selected = told_;
  if (mark)
    mark->setActive(told_);
  if (!knob)
    return;
  const auto place = [](Layout& moved, float x) {
    moved.setPivot({x, 0.5f});
    moved.setAnchorMin({x, 0.5f});
    moved.setAnchorMax({x, 0.5f});
  };
  const float end = told_ ? 1 : 0;
  if (seconds <= 0)
    return place(*knob, end);
  slide_ = tween(knob.get(), [](Layout& moved) { return moved.pivot().x; }, place, end, seconds).inRealTime();
}
void Toggle::becameActive() {
  // The first to become active in a group with none on turns itself on.
  if (const ToggleGroup* all = group(); all && !all->mayBeEmpty && !all->chosen())
    on = true;
}
void Toggle::refresh(Affects what) {
  Selectable::refresh(what);
  if (told_ == on.value)
    return;
  const bool now = told_ = on.value;
  show(0.15);
  if (const ToggleGroup* all = group(); all && now)
    all->switched(*this);
  changed(now);
}
void Toggle::press() {
  const ToggleGroup* all = group();
  // Where one must stay on, pressing that one does nothing.
  if (!on.value || !all || all->mayBeEmpty)
    on = !on.value;
}
Toggle* ToggleGroup::chosen() const {
  for (Toggle* toggle : object().allBelow<Toggle>())
    if (toggle->on.value && toggle->group() == this)
      return toggle;
  return nullptr;
}
void ToggleGroup::switched(const Toggle& now) const {
  // A Ref, since listeners of `changed` may remove a toggle still to come. Those of a nested group
  // are left alone.
  for (const Ref<Toggle> toggle : object().allBelow<Toggle>())
    if (toggle && toggle != &now && toggle->group() == this)
      toggle->on = false;
}
}  // namespace eng
