// Several objects at one place, of which one is seen. Another one takes its place with a short move.
#pragma once
#include <vector>
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
enum class SwapAnimation { Collapse, Reel, Fade };
constexpr const char* names(SwapAnimation) { return "collapse reel fade"; }

class SwapSlots {
 public:
  // Hides all of them, once.
  void Init(std::vector<eng::Ref<eng::Layout>> slots);
  int ActiveIndex() const { return _activeIndex; }
  int Count() const { return static_cast<int>(_slots.size()); }
  eng::Layout* At(int index) const;                         // none outside of the list
  void SetActiveIndex(int index) { _activeIndex = index; }  // without showing it
  // A swap that still runs ends where it stands. 0 seconds: at once.
  eng::Sequence Show(int index, SwapAnimation animation, double seconds);

 private:
  std::vector<eng::Ref<eng::Layout>> _slots;
  int _activeIndex = -1;
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu
