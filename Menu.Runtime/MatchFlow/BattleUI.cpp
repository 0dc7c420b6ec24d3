#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/MatchFlow/MatchViewChanger.h"

namespace Quarnel::Menu {
class BattleUI : public eng::Component {  // opens the battle's view once its interface stands
  DESCRIBED(BattleUI)
 protected:
  void started() override { _matchViewChanger->OpenBattleView(); }

 private:
  eng::Part<MatchViewChanger> _matchViewChanger{this, "/"};
};

CLASS(BattleUI, eng::Component) {}
}  // namespace Quarnel::Menu
