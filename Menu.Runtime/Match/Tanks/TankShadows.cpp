// The shadows of tanks. They fall to the lower right on the screen, however the tanks turn.
#include <cmath>
#include "Engine/Draw/Pictures.h"
#include "Engine/Draw/Shadow.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"
#include "Menu.Runtime/Match/Tanks/TankView.h"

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
  // Set by the template:
  eng::Vec2 _offset{0.3f, -0.4f};  // in units of the world
  float _softness = 0.3f;
  eng::Colour _colour{30, 42, 48, 90};

  std::vector<Shadow> _shadows;
};

CLASS(TankShadows, eng::Component) {
  c.field("_offset", &Self::_offset).field("_softness", &Self::_softness).field("_colour", &Self::_colour);
}

void TankShadows::created() {
  WhileStarted<GameServer::NetworkTank>(
      whileAlive(), [this](GameServer::NetworkTank& tank, eng::Subscriptions& whileStarted) {
        eng::SpriteRenderer* picture = tank.object().allBelow<TankView>().front()->Picture();
        auto& shadow = eng::Engine::current().makeEmpty("Shadow", &picture->object()).add<eng::SpriteRenderer>();
        shadow.sortingOrder = picture->sortingOrder - 2;
        shadow.colour = _colour;
        _shadows.push_back({picture, &shadow});
        whileStarted.atEnd([this, ref = eng::Ref<eng::SpriteRenderer>(&shadow)] {
          std::erase_if(_shadows, [&](const Shadow& s) { return s.renderer == ref; });
          if (ref)
            ref->object().destroy();
        });
      });
}
void TankShadows::lateUpdate() {
  for (Shadow& shadow : _shadows) {
    if (!shadow.tank || !shadow.renderer)
      continue;
    if (shadow.of != shadow.tank->sprite) {
      shadow.of = shadow.tank->sprite;
      const eng::Sprite* picture = shadow.of && shadow.of->texture ? shadow.of.get() : nullptr;
      const float perUnit = picture ? picture->pixelsPerUnit : 0;
      const auto soft = picture ? eng::shadowOf(*picture->texture, static_cast<int>(_softness * perUnit)) : nullptr;
      shadow.renderer->sprite = soft ? std::make_shared<const eng::Sprite>(eng::Sprite::whole(soft, perUnit)) : nullptr;
    }
    shadow.renderer->object().setWorldPosition(shadow.tank->object().worldPosition() + _offset);
  }
}
}  // namespace Quarnel::Menu
