#pragma once
#include "Engine/Ui/Label.h"
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::Menu {
class ActionKeyLabel : public eng::Component {  // beside a label: names the key of an action
  DESCRIBED(ActionKeyLabel)
 protected:
  void display() override;

 private:
  GameServer::GameAction action = GameServer::GameAction::Fire;  // set by the template
};
}  // namespace Quarnel::Menu
