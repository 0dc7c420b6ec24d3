#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"

namespace Quarnel::GameServer {
class TankJolt : public eng::Component {  // a tank's picture recoils from each shot; a hit makes it flash and rock
  DESCRIBED(TankJolt)
 protected:
  void created() override;

 private:
  void Recoil();
  void Flash();
  eng::Ref<eng::SpriteRenderer> _light;  // set by the template: lies over the picture, and glows
  eng::TweenSlot _recoil, _rock, _flash;
};
}  // namespace Quarnel::GameServer
