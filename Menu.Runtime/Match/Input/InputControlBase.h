// Something that the player steers with: it tells which actions are held, and raises those that happen once.
#pragma once
#include "Engine/Scene/Component.h"
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::Menu {
using GameServer::GameAction;

class InputControlBase : public eng::Component {
  DESCRIBED(InputControlBase)
 public:
  eng::Event<GameAction> onAction;
  virtual bool IsActive(GameAction action) = 0;  // held now
 protected:
  void SendAction(GameAction action) const { onAction(action); }
};
}  // namespace Quarnel::Menu
