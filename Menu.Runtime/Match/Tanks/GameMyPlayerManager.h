#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
class GameMyPlayerManager : public eng::Component {  // the ring around one's own tank
  DESCRIBED(GameMyPlayerManager)
 protected:
  void display() override;
  void lateUpdate() override;

 private:
  // Set by the template:
  int _order = 0, _orderUnderCover = 0;  // there it shines through

  eng::Part<eng::SpriteRenderer> _marker{this, "Ring"};
  BattleDataModel::Tank _tank;
};
}  // namespace Quarnel::Menu
