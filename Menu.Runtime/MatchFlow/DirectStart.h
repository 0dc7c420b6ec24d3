// Ways into a match without a search, for guests and developers.
#pragma once
#include <string>
#include <vector>
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
// Set before the first scene is loaded when that is the match's: where this guest joins, and as whom.
struct DirectStart {
  std::string playerId;
  std::vector<std::string> connections;
};
bool IsGuest();

// In the match's scene: joins the address of a guest. Does nothing for a player who comes from the menu.
class EditorOnlyClientConnectionManagerPlugin : public eng::Component {
  DESCRIBED(EditorOnlyClientConnectionManagerPlugin)
 protected:
  void created() override;
};

// In the menu's scene: opens the match that the settings "debug.quick_connect_address" and
// "debug.quick_connect_player_id" name, once in the program's life.
class DebugQuickConnectToBattle : public eng::Component {
  DESCRIBED(DebugQuickConnectToBattle)
 protected:
  void started() override;
};
}  // namespace Quarnel::Menu
