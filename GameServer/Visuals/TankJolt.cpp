#include "GameServer/Visuals/TankJolt.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankShooting.h"
#include "GameServer/Visuals/Fading.h"

namespace Quarnel::GameServer {
CLASS(TankJolt, eng::Component, "Quarnel.GameServer.Scripts.Tanks.TankJolt") {
  c.beside<eng::SpriteRenderer>().field("_light", &Self::_light);
}
void TankJolt::created() {
  const auto* tank = object().getAbove<NetworkTank>();
  on(tank->get<NetworkTankShooting>()->onShot, [this](int) { Recoil(); });
  on(tank->onGameEvent, [this](const GameEvent& event) {
    if (std::holds_alternative<TankDamageEvent>(event))
      Flash();
  });
}
void TankJolt::Recoil() {
  constexpr float kWay = 0.35f;  // the gun points to the left
  object().position = {kWay, 0};
  _recoil = eng::tween(&object(), &eng::SceneObject::position, eng::Vec3(), 0.2);
}
void TankJolt::Flash() {
  object().angle = 0;
  _rock = eng::punch(&object(), &eng::SceneObject::angle, 7, 0.3, 6);
  _light->sprite = get<eng::SpriteRenderer>()->sprite;
  _light->colour = _light->colour.withAlpha(1);
  _light->object().setActive(true);
  _flash = Fade(_light, 0, 0.25).then([this] { _light->object().setActive(false); });
}
}  // namespace Quarnel::GameServer
