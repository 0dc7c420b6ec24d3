#include "Menu.Runtime/Match/Tanks/TankFreeze.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TankFreeze, eng::Component) {}
void TankFreeze::show(const eng::Ref<AnimationSpriteFrames>& animation, std::function<void()> then) {
  for (auto* other : {startFreeze.get(), freezing.get(), stopFreeze.get()})
    Common::Show(other, other == animation);
  animation->Play(std::move(then));
}
void TankFreeze::StartFreezeAsync() {
  _frozen = true;
  object().setActive(true);
  show(startFreeze, [this] { show(freezing); });
}
void TankFreeze::StopFreezeAsync() {
  if (std::exchange(_frozen, false))
    show(stopFreeze, [this] { object().setActive(false); });
}
}  // namespace Quarnel::Menu
