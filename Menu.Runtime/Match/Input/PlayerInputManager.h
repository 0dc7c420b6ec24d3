// Sends what the player holds to the own tank.
#pragma once
#include "Menu.Runtime/Match/Input/InputControlBase.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class PlayerInputManager : public BattleDataModelViewBase {
  DESCRIBED(PlayerInputManager)
 protected:
  void becameActive() override;
  void update() override;

 private:
  static void OnGameAction(GameAction action);
  eng::Ref<InputControlBase> _inputControl;  // these two: set by the template
  float sendInterval = 0.05f;                // seconds, as between two updates of the server
  double lastClientSendTime = 0;             // in the game's time
};
}  // namespace Quarnel::Menu
