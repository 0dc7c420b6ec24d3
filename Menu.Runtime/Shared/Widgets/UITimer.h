#pragma once
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"

namespace Quarnel::Menu {
// Counts down to 00:00:00. It keeps the moment at which it ends, so it is right again after it was hidden.
class UITimer : public eng::Component {
  DESCRIBED(UITimer)
 public:
  void SetDelay(double seconds, bool animated = true);  // from now; below zero is zero

 protected:
  void update() override;

 private:
  void Show(int seconds, bool animated);
  eng::Part<TextSwapView> _hours1View{this, "hours1"}, _hours2View{this, "hours2"}, _minutes1View{this, "minutes1"},
      _minutes2View{this, "minutes2"}, _seconds1View{this, "seconds1"}, _seconds2View{this, "seconds2"};
  double _end = 0;  // in the engine's real time
  int _shown = -1;  // seconds
};
}  // namespace Quarnel::Menu
