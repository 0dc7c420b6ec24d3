#pragma once
#include "Engine/Scene/Component.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"

namespace Quarnel::Menu {
class ClientFlagBaseManager : public eng::Component {  // flies a team's flag on its base while one lies there
  DESCRIBED(ClientFlagBaseManager)
 protected:
  void created() override;

 private:
  const GameTeamViewSettings* _teamViewSettings = nullptr;  // set by the scene
};
}  // namespace Quarnel::Menu
