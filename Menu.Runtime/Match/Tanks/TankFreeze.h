// The ice around a tank for which time stands still.
#pragma once
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"

namespace Quarnel::Menu {
class TankFreeze : public eng::Component {
  DESCRIBED(TankFreeze)
 public:
  void StartFreezeAsync();
  void StopFreezeAsync();  // also comes to tanks that were never frozen
 private:
  void show(const eng::Ref<AnimationSpriteFrames>& animation, std::function<void()> then = {});  // and no other
  eng::Part<AnimationSpriteFrames> startFreeze{this, "Start"}, freezing{this, "Frozen"}, stopFreeze{this, "Stop"};
  bool _frozen = false;
};
}  // namespace Quarnel::Menu
