/*
 * Gives the Layout of its object one of several stored placements, picked by number or handed in
 * whole, and reads such a placement from text. Picking by number ends in the method that takes a
 * whole one, so each change sets the pivot, both anchors and both offsets.
 */
#include "Menu.Runtime/Shared/Widgets/LayoutStateBehaviour.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(LayoutStateBehaviour, eng::Component) { c.field("_states", &Self::_states); }
void LayoutStateBehaviour::ApplyState(int index) {
  if (index >= 0 && index < std::ssize(_states))
    ApplyState(_states[static_cast<std::size_t>(index)]);
}
void LayoutStateBehaviour::ApplyState(const LayoutState& state) {
  eng::Layout& layout = eng::Layout::of(object());
  layout.setPivot(state.pivot);
  layout.setAnchorMin(state.anchorMin);
  layout.setAnchorMax(state.anchorMax);
  layout.setOffsetMin(state.offsetMin);
  layout.setOffsetMax(state.offsetMax);
}
}  // namespace Quarnel::Menu

bool eng::TextOf<Quarnel::Menu::LayoutState>::read(const Reading&, std::string_view text,
                                                   Quarnel::Menu::LayoutState& value) {
  const auto words = split(text, ' ');
  float* const into[] = {&value.pivot.x,     &value.pivot.y,     &value.anchorMin.x, &value.anchorMin.y,
                         &value.anchorMax.x, &value.anchorMax.y, &value.offsetMin.x, &value.offsetMin.y,
                         &value.offsetMax.x, &value.offsetMax.y};
  for (std::size_t i = 0; i < words.size() && i < std::size(into); ++i) {
    const auto number = numberIn<float>(words[i]);
    if (!number)
      return false;
    *into[i] = *number;
  }
  // Ten words fill the ten floats in the order of `into`. Nine are refused here although their
  // values have been written already, and so are eleven, of which the last is never read.
  return words.size() == std::size(into);
}
