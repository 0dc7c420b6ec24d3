#pragma once
#include "Menu.Runtime/Shared/Widgets/SwapSlots.h"

namespace Quarnel::Menu {
class ItemSwapView : public eng::Component {  // one of several objects, changed softly
  DESCRIBED(ItemSwapView)
 public:
  int ActiveIndex() const { return _slots.ActiveIndex(); }  // -1 before the first change
  void SetActiveIndex(int index, bool animated = true);     // outside of the list: none is seen
  void SetNextIndex(bool animated = true);                  // from the last one to the first
  SwapAnimation animType = SwapAnimation::Collapse;

 protected:
  void created() override { _slots.Init(_items); }

 private:
  std::vector<eng::Ref<eng::Layout>> _items;  // set by the template
  SwapSlots _slots;
};
}  // namespace Quarnel::Menu
