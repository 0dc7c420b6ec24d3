/*
 * Makes a tank's picture jerk back at each shot and flash at each damage event. Both hang on
 * subscriptions made in created(), which needs a NetworkTank above it that has a
 * NetworkTankShooting.
 */
#include "GameServer/Visuals/TankJolt.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankShooting.h"
#include "GameServer/Visuals/HitFlash.h"

namespace Quarnel::GameServer {
CLASS(TankJolt, eng::Component, "Quarnel.GameServer.Scripts.Tanks.TankJolt") { c.beside<HitFlash>(); }
void TankJolt::created() {
  const auto* tank = object().getAbove<NetworkTank>();
  on(tank->get<NetworkTankShooting>()->onShot, [this](int) {
    constexpr float kWay = 0.35f;  // the gun points to the left
    // The picture jumps to x = 0.35 at once, and the tween brings it back to zero.
    object().position = {kWay, 0};
    _recoil = eng::tween(&object(), &eng::SceneObject::position, eng::Vec3(), 0.2);
  });
  on(tank->onGameEvent, [this](const GameEvent& event) {
    if (std::holds_alternative<TankDamageEvent>(event))
      get<HitFlash>()->Play();
  });
}
}  // namespace Quarnel::GameServer
