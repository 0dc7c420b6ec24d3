// Sends what the player holds to the own tank, and what he has tapped since the last message.
#pragma once
#include <bitset>
#include "Menu.Runtime/Match/Input/InputControlBase.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class PlayerInputManager : public BattleDataModelViewBase {
  DESCRIBED(PlayerInputManager)
 protected:
  void becameActive() override;
  void update() override;

 private:
  using Actions = std::bitset<5>;  // Fire to MoveDown, by their numbers
  static void OnGameAction(GameAction action);
  void Sample();
  eng::Part<InputControlBase> _inputControl{this, "."};
  float sendInterval = 0.05f;     // seconds, as between two updates of the server; set by the template
  double lastClientSendTime = 0;  // in the game's time
  Actions _held, _tapped;
};
}  // namespace Quarnel::Menu
