#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace Quarnel::Menu {
class TankJolt : public eng::Component {  // a tank's picture recoils from each shot, and flashes when it is hit
  DESCRIBED(TankJolt)
 protected:
  void created() override;

 private:
  eng::TweenSlot _recoil;
};
}  // namespace Quarnel::Menu
