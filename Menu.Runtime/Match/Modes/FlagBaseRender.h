// Shows where a team brings its flags, and the one that was brought. Stands beside its NetworkFlagBaseObject.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"

namespace Quarnel::Menu {
class FlagBaseRender : public eng::Component {
  DESCRIBED(FlagBaseRender)
 public:
  eng::SpriteRenderer* FlagSpriteRenderer() const { return _flagSpriteRenderer.get(); }  // the client gives it a sprite
 protected:
  void display() override;

 private:
  std::shared_ptr<const eng::Sprite> _emptySprite, _haveFlagSprite;  // set by the template
  eng::Part<eng::SpriteRenderer> _baseSpriteRenderer{this, "Base"}, _flagSpriteRenderer{this, "Flag"};
};
}  // namespace Quarnel::Menu
