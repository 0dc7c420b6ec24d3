#pragma once
#include "Menu.Runtime/MatchFlow/MatchViewChanger.h"

namespace Quarnel::Menu {
class BattleUI : public eng::Component {  // opens the battle's view once its interface stands
  DESCRIBED(BattleUI)
 protected:
  void started() override { _matchViewChanger->OpenBattleView(); }

 private:
  eng::Ref<MatchViewChanger> _matchViewChanger;  // set by the scene
};
}  // namespace Quarnel::Menu
