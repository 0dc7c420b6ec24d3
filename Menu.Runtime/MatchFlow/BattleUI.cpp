#include "Menu.Runtime/MatchFlow/BattleUI.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(BattleUI, eng::Component) { c.field("_matchViewChanger", &Self::_matchViewChanger); }
}  // namespace Quarnel::Menu
