#include "Menu.Runtime/Shared/Widgets/ScrollViewLatePosition.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/ScrollView.h"

namespace Quarnel::Menu {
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
