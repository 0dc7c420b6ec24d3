// The crate with a bonus that lies on the map. It appears, blinks before it goes, and flies to the tank that takes it:
// by then it no longer belongs to its container, which may be gone.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/Tween.h"
#include "GameServer/Bonuses/NetworkBonusContainer.h"

namespace Quarnel::Menu {
class BonusContainerView : public eng::Component {
  DESCRIBED(BonusContainerView)
 public:
  static constexpr double FlashTime = 4, FlashPeriod = 0.5;  // seconds: before the end, and of one change
  static constexpr float FlashMinAlpha = 0.7f;

  GameServer::NetworkBonusContainer* BonusContainer() const { return _container.get(); }
  void Attach(GameServer::NetworkBonusContainer& container);
  void Detach();
  void Clear();  // as at first
  std::function<void(BonusContainerView&)> onDetach, onRelease;

 protected:
  void update() override;
  void destroyed() override { _tween.stop(); }  // with the tank that it flies to

 private:
  eng::Tween Alpha(float alpha, double seconds);
  void SetAlpha(float alpha);
  void StartSpawnAnimation();
  void StartTakeAnimation(GameServer::NetworkTank& tank);
  void StartExpireAnimation();
  void StartFlashAnimation();
  void Release() { onRelease(*this); }
  int _order = 0, _orderUnderCover = 0;  // there it is drawn above the leaves; set by the template
  eng::Part<eng::SpriteRenderer> _pickupRenderer{this, "Bonus"}, _crateRenderer{this, "."};
  eng::Ref<GameServer::NetworkBonusContainer> _container;
  eng::Subscriptions _whileAttached;
  eng::TweenSlot _tween;
  bool _flash = false;
};
}  // namespace Quarnel::Menu
