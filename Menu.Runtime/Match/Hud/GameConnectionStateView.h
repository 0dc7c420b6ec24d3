#pragma once
#include "GameServer/Network/GameNetworkManager.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Shared/Widgets/SpriteSwapView.h"

namespace Quarnel::Menu {
// A sign while the match server is away or silent, and a short one when it is back. In its first second it says
// nothing: the server has not had the time to answer; nor between two matches, when guests are away for a moment.
class GameConnectionStateView : public eng::Component {
  DESCRIBED(GameConnectionStateView)
 protected:
  void becameActive() override;
  void update() override;
  void becameInactive() override;

 private:
  void OnConnected(bool connected);
  eng::Task<> SubscribeDelayedAsync();
  // Set by the template:
  std::shared_ptr<const eng::Sprite> _disconnectedSprite, _connectedSprite;
  float badConnectionTimeThreshold = 2;  // seconds

  eng::Part<SpriteSwapView> _spriteSwap{this, "."};
  double _heardAt = 0;  // 0: never
  eng::Property<bool> _badConnection = false;
  std::optional<bool> _prevState;
  eng::Latest _subscribe;
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu
