/*
 * Joins several controls into one: what the children raise is passed on through its own onAction,
 * and IsActive asks them in turn. Those from the template are added in created(), others through
 * AddInputControl.
 */
#include "Menu.Runtime/Match/Input/CompositeInputControl.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(InputControlBase, eng::Component) {}
CLASS(CompositeInputControl, InputControlBase) { c.field("_inputControls", &Self::_inputControls); }

void CompositeInputControl::created() {
  for (const auto& control : _inputControls)
    AddInputControl(*control);
}
void CompositeInputControl::AddInputControl(InputControlBase& control) {
  // The subscription lives in the child's own entry, so erasing the entry destroys it too. A
  // control added twice would send each action twice.
  auto& child = _activatedInputControls.emplace_back(&control, std::make_unique<eng::Subscriptions>());
  child.subscriptions->on(control.onAction, [this](GameAction action) { SendAction(action); });
}
void CompositeInputControl::RemoveInputControl(const InputControlBase& control) {
  std::erase_if(_activatedInputControls, [&](const Child& child) { return child.control == &control; });
}
bool CompositeInputControl::IsActive(GameAction action) {
  return std::ranges::any_of(_activatedInputControls, [action](const Child& child) {
    return child.control && child.control->enabled() && child.control->IsActive(action);
  });
}
}  // namespace Quarnel::Menu
