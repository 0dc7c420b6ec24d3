#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
// Moves the scroll view beside it to a place, once, when its new contents have been laid out.
class ScrollViewLatePosition : public eng::Component {
  DESCRIBED(ScrollViewLatePosition)
 protected:
  void started() override { run(MoveLater()); }

 private:
  eng::Task<> MoveLater();
  int delayFrameCount = 3;               // these two: set by the template
  float verticalNormalizedPosition = 1;  // 1 is the beginning
};
}  // namespace Quarnel::Menu
