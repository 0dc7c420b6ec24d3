#pragma once
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class LocalPlayerSoundManager : public BattleDataModelViewBase {  // the engine of the own tank
  DESCRIBED(LocalPlayerSoundManager)
 protected:
  void becameActive() override;
  void becameInactive() override;
};
}  // namespace Quarnel::Menu
