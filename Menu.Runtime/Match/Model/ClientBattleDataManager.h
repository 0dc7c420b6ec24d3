// Fills the battle model from the room and the tanks that this client sees, and empties it when the match scene ends.
// Stands in every scene that shows a match. What was there before it is not found.
#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class ClientBattleDataManager : public eng::Component {
  DESCRIBED(ClientBattleDataManager)
 protected:
  void created() override;
  void destroyed() override;
};
}  // namespace Quarnel::Menu
