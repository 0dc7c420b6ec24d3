#include "Menu.Runtime/MatchFlow/BattleUI.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(BattleUI, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.BattleUI") {
  c.field("_matchViewChanger", &Self::_matchViewChanger);
}
}  // namespace Quarnel::Menu
