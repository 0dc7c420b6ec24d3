#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Tween.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankShooting.h"
#include "Menu.Runtime/Match/Effects/HitFlash.h"

namespace Quarnel::Menu {
class TankJolt : public eng::Component {  // a tank's picture recoils from each shot, and flashes when it is hit
  DESCRIBED(TankJolt)
 protected:
  void created() override;

 private:
  eng::TweenSlot _recoil;
};

CLASS(TankJolt, eng::Component) { c.beside<HitFlash>(); }
void TankJolt::created() {
  const auto* tank = object().getAbove<GameServer::NetworkTank>();
  on(tank->get<GameServer::NetworkTankShooting>()->onShot, [this](int) {
    constexpr float kWay = 0.35f;  // the gun points to the left
    object().position = {kWay, 0};
    _recoil = eng::tween(&object(), &eng::SceneObject::position, eng::Vec3(), 0.2);
  });
  on(tank->onGameEvent, [this](const GameServer::GameEvent& event) {
    if (std::holds_alternative<GameServer::TankDamageEvent>(event))
      get<HitFlash>()->Play();
  });
}
}  // namespace Quarnel::Menu
