#include "Menu.Runtime/Match/Tanks/TankFreeze.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TankFreeze, eng::Component) {
  c.field("startFreeze", &Self::startFreeze).field("freezing", &Self::freezing).field("stopFreeze", &Self::stopFreeze);
}
void TankFreeze::show(const eng::Ref<AnimationSpriteFrames>& animation, std::function<void()> then) {
  for (const auto& other : {startFreeze, freezing, stopFreeze})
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
