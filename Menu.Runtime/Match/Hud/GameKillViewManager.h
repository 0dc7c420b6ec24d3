#pragma once
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class GameKillViewManager : public BattleDataModelViewBase {  // follows all deaths; a list of them can build on it
  DESCRIBED(GameKillViewManager)
 protected:
  void becameActive() override;
  virtual void OnDeathEvent(const GameServer::NetworkTank&, const GameServer::TankDeathEvent&) {}
};
}  // namespace Quarnel::Menu
