#include "Menu.Runtime/Match/Tanks/GameMyPlayerManager.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

namespace Quarnel::Menu {
CLASS(GameMyPlayerManager, eng::Component) {
  c.field("_order", &Self::_order);
  c.field("_orderUnderCover", &Self::_orderUnderCover);
}
void GameMyPlayerManager::display() {
  _tank = eng::the<BattleDataModel>().LivingLocalPlayer();
  if (!_tank)
    return;
  _marker->sortingOrder = _tank->TankMoving().IsOverlapped() ? _orderUnderCover : _order;
}
void GameMyPlayerManager::lateUpdate() {
  _marker->object().setActive(static_cast<bool>(_tank));
  if (_tank)
    _marker->object().setWorldPosition(_tank->object().worldPosition());
}
}  // namespace Quarnel::Menu
