#pragma once
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class GameKillViewManager : public BattleDataModelViewBase {  // hears of every death; what tells of them builds on it
  DESCRIBED(GameKillViewManager)
 protected:
  void becameActive() override;
  virtual void OnDeathEvent(const GameServer::NetworkTank&, const GameServer::TankDeathEvent&) {}
};
}  // namespace Quarnel::Menu
