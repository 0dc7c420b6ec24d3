#include "Menu.Runtime/Match/Field/GameMyPlayerManager.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Field/OnScreen.h"

namespace Quarnel::Menu {
CLASS(GameMyPlayerManager, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.GameMyPlayerManager") {
  c.field("_camera", &Self::_camera).field("_marker", &Self::_marker);
}
void GameMyPlayerManager::display() {
  const BattleDataModel::Tank mine = eng::the<BattleDataModel>().LocalPlayer();
  const bool lives = mine && !mine->TankStatus().onIsDead();
  _tank = lives ? mine : BattleDataModel::Tank();
  _marker->setActive(lives);
}
void GameMyPlayerManager::lateUpdate() {
  if (_tank)
    PlaceOnScreen(eng::Layout::of(*_marker), *_camera, _tank->object().worldPosition());
  else if (_marker->activeSelf())
    _marker->setActive(false);
}
}  // namespace Quarnel::Menu
