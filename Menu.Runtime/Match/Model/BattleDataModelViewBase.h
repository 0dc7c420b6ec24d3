// The base of the small views that read the battle model.
#pragma once
#include "Engine/Scene/Engine.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
class BattleDataModelViewBase : public eng::Component {
 protected:
  static BattleDataModel& battleDataModel() { return eng::the<BattleDataModel>(); }
};
}  // namespace Quarnel::Menu
