#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/ScrollView.h"

namespace Quarnel::Menu {
// Moves the scroll view beside it to a place, once, when its new contents have been laid out.
class ScrollViewLatePosition : public eng::Component {
  DESCRIBED(ScrollViewLatePosition)
 protected:
  void started() override { run(MoveLater()); }

 private:
  eng::Task<> MoveLater();
  // Set by the template:
  int delayFrameCount = 3;
  float verticalNormalizedPosition = 1;  // 1 is the beginning
};

CLASS(ScrollViewLatePosition, eng::Component) {
  c.field("delayFrameCount", &Self::delayFrameCount);
  c.field("verticalNormalizedPosition", &Self::verticalNormalizedPosition);
}
eng::Task<> ScrollViewLatePosition::MoveLater() {
  for (int i = 0; i < delayFrameCount; ++i)
    co_await eng::nextFrame();
  get<eng::ScrollView>()->setPosition(verticalNormalizedPosition);
}
}  // namespace Quarnel::Menu
