// The shadows of tanks. They fall to the lower right on the screen, however the tanks turn.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::Menu {
class TankShadows : public eng::Component {
  DESCRIBED(TankShadows)
 protected:
  void created() override;
  void lateUpdate() override;

 private:
  struct Shadow {
    eng::Ref<eng::SpriteRenderer> tank, renderer{};
    std::shared_ptr<const eng::Sprite> of{};  // the picture for which it was made
  };
  eng::Vec2 _offset{0.3f, -0.4f};  // these three: set by the scene; in units of the world
  float _softness = 0.3f;
  eng::Colour _colour{30, 42, 48, 90};
  std::vector<Shadow> _shadows;
};
}  // namespace Quarnel::Menu
