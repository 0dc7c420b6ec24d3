// Of the toggles below it, only one is on: the others go off by themselves.
#pragma once
#include "Engine/Ui/Toggle.h"

namespace eng {
class ToggleGroup : public Component {
  DESCRIBED(ToggleGroup)
 public:
  bool mayBeEmpty = false;  // else one is always on: the first to come, if nothing else is said
  Toggle* chosen() const;

 private:
  friend class Toggle;
  void switched(const Toggle& toggle) const;
};
}  // namespace eng
