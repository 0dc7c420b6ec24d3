#pragma once
#include "Api/Records/TankStatistics.h"
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class TankStatisticRow : public eng::Component {  // a figure with its name
  DESCRIBED(TankStatisticRow)
 public:
  void Setup(int statisticValue);

 private:
  eng::Part<eng::Label> _value{this, "value"};
};

// The battles of a tank or a player in figures. The template has a TankStatisticRow for each that it wants to show.
class TankStatisticView : public eng::Component {
  DESCRIBED(TankStatisticView)
 public:
  void Setup(const Api::TankStatisticDto& data);

 private:
  eng::Part<TankStatisticRow> _rowDamageProduced{this, "damage-produced", eng::Optional},
      _rowKill{this, "kills", eng::Optional}, _rowDeath{this, "deaths", eng::Optional},
      _rowBonus{this, "bonuses", eng::Optional}, _rowDamageReceived{this, "damage-received", eng::Optional},
      _rowBattles{this, "battles", eng::Optional}, _rowWin{this, "wins", eng::Optional},
      _rowLose{this, "losses", eng::Optional};
};
}  // namespace Quarnel::Menu
