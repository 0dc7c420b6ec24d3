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
  eng::Part<InputControlBase> _inputControl{this, "."};
  float sendInterval = 0.05f;     // seconds, as between two updates of the server; set by the template
  double lastClientSendTime = 0;  // in the game's time
};
}  // namespace Quarnel::Menu
