#include "Menu.Runtime/Match/Tanks/AnimationInvincibilityTank.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(AnimationInvincibilityTank, eng::Component) {}
void AnimationInvincibilityTank::StartFlash() {
  Common::Show(animator);
  animator->Play();
}
}  // namespace Quarnel::Menu
