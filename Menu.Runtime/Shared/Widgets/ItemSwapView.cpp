/*
 * Shows one item of a list at a time and leaves the change itself to SwapSlots.
 */
#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ItemSwapView, eng::Component) { c.field("_items", &Self::_items).field("animType", &Self::animType); }
void ItemSwapView::SetActiveIndex(int index, bool animated) {
  constexpr double kSeconds = 0.2;
  // Repeated here so that an index can be set before created() has run.
  _slots.Init(_items);
  if (index != ActiveIndex())
    _slots.Show(index, animType, animated ? kSeconds : 0);
}
void ItemSwapView::SetNextIndex(bool animated) {
  const int next = ActiveIndex() + 1;
  // Of three items, 2 leads to 3 % 3 = 0; an empty list must not reach the modulo.
  SetActiveIndex(_items.empty() ? next : next % static_cast<int>(_items.size()), animated);
}
}  // namespace Quarnel::Menu
