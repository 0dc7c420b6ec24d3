#include "Menu.Runtime/Economy/Hangar/TankStatisticView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(TankStatisticRow, eng::Component) {}
CLASS(TankStatisticView, eng::Component) {}

void TankStatisticRow::Setup(int statisticValue) { _value->text = ToStringFormat(statisticValue); }

void TankStatisticView::Setup(const Api::TankStatisticDto& data) {
  const std::pair<const eng::Part<TankStatisticRow>&, int> rows[] = {{_rowDamageProduced, data.DamageProduced},
                                                                     {_rowKill, data.Kill},
                                                                     {_rowDeath, data.Death},
                                                                     {_rowBonus, data.Bonus},
                                                                     {_rowDamageReceived, data.DamageReceived},
                                                                     {_rowBattles, data.Battles},
                                                                     {_rowWin, data.Win},
                                                                     {_rowLose, data.Lose}};
  for (const auto& [row, value] : rows)
    if (row)
      row->Setup(value);
}
}  // namespace Quarnel::Menu
