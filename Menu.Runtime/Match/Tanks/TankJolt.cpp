#include "Menu.Runtime/Match/Tanks/TankJolt.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankShooting.h"
#include "Menu.Runtime/Match/Effects/HitFlash.h"

namespace Quarnel::Menu {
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
