// The pictures of a tank. Stands on the object that holds them, below the tank, and follows its NetworkTankRenderer.
#pragma once
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Tanks/AnimationInvincibilityTank.h"
#include "Menu.Runtime/Match/Tanks/SurvivalHitAnimation.h"
#include "Menu.Runtime/Match/Tanks/TankFreeze.h"
#include "Menu.Runtime/Shared/ResourceManagerObject.h"

namespace Quarnel::Menu {
class TankView : public eng::Component {
  DESCRIBED(TankView)
 public:
  bool IsShowSprite() const { return spriteRenderer->enabled(); }
  const std::shared_ptr<const eng::Sprite>& GetTankSprite() const { return spriteRenderer->sprite; }

 protected:
  void created() override;

 private:
  bool HasStarted() const;  // on this client; a host has the tank earlier, when there is no field yet
  void OnShot(int shotCount);
  eng::Task<> loadImage(std::string address);  // keeps the picture when none comes

  // Set by the template:
  float _shotDuration = 0.3f;  // seconds; the flash hides the shell
  const ResourceManagerObject* _resourceManager = nullptr;

  eng::Part<eng::SpriteRenderer> spriteRenderer{this, "Picture"}, _shotRenderer{this, "Flash"},
      _limitedVisibleRange{this, "Darkened"};
  eng::Part<AnimationSpriteFrames> bonusAuraAnimation{this, "Aura"}, bonusShieldAnimation{this, "Shield"};
  eng::Part<AnimationInvincibilityTank> animationInvincibilityTank{this, "."};
  eng::Part<TankFreeze> tankFreeze{this, "Freeze"};
  eng::Part<SurvivalHitAnimation> survivalHitAnimation{this, "Hurt"};
  eng::Ref<GameServer::NetworkTank> _tank;
  float _shotScale = 0;  // of the muzzle flash at its largest
  eng::TweenSlot _shotTween;
  eng::Latest _loadImage;
};
}  // namespace Quarnel::Menu
