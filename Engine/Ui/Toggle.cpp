#include "Engine/Ui/Toggle.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/ToggleGroup.h"

namespace eng {
CLASS(Toggle, Selectable, "Toggle") { c.field("on", &Self::on).field("changed", &Self::changed); }
CLASS(ToggleGroup, Component, "ToggleGroup") { c.field("mayBeEmpty", &Self::mayBeEmpty); }

ToggleGroup* Toggle::group() const { return object().getAbove<ToggleGroup>(); }
void Toggle::created() {
  told_ = selected.value = on.value;
  if (mark)
    mark->setActive(on.value);
}
void Toggle::becameActive() {
  if (const ToggleGroup* all = group(); all && !all->mayBeEmpty && !all->chosen())
    on = true;
}
void Toggle::refresh(Affects what) {
  Selectable::refresh(what);
  if (told_ == on.value)
    return;
  const bool now = told_ = on.value;
  selected = now;
  if (mark)
    mark->setActive(now);
  if (const ToggleGroup* all = group(); all && now)
    all->switched(*this);
  changed(now);
}
void Toggle::press() {
  const ToggleGroup* all = group();
  if (!on.value || !all || all->mayBeEmpty)
    on = !on.value;
}
bool Toggle::pointer(const PointerEvent& event) {
  const bool meant = Selectable::pointer(event);
  if (event.kind != PointerEvent::Click || event.button != 0)
    return meant;
  if (isUsable())
    press();
  return true;
}

Toggle* ToggleGroup::chosen() const {
  for (Toggle* toggle : object().allBelow<Toggle>())
    if (toggle->on.value && toggle->group() == this)
      return toggle;
  return nullptr;
}
void ToggleGroup::switched(const Toggle& now) const {
  for (const Ref<Toggle> toggle : object().allBelow<Toggle>())
    if (toggle && toggle != &now && toggle->group() == this)
      toggle->on = false;
}
}  // namespace eng
