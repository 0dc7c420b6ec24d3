#pragma once
#include "Engine/Draw/Camera.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Tanks/GameDamagePopupView.h"

namespace Quarnel::Menu {
class GameDamagePopupManager : public eng::Component {  // a number for each damage that a tank takes
  DESCRIBED(GameDamagePopupManager)
 protected:
  void becameActive() override;

 private:
  void OnDamageEvent(GameServer::NetworkTank& tank, const GameServer::TankDamageEvent& damage);
  eng::Vec2 OffsetFor(GameServer::NetworkTank& tank) const;  // beside it, clear of other tanks and numbers
  // These are set by the scene.
  eng::Ref<GenericViewPool> _pool;
  eng::Ref<eng::SceneObject> _root;
  eng::Ref<eng::Camera> _camera;
  const eng::Template* _popupTemplate = nullptr;
  eng::Vec2 _offset{64, 0};  // from the tank's middle, if there is room
  float _lineHeight = 34;
};
}  // namespace Quarnel::Menu
