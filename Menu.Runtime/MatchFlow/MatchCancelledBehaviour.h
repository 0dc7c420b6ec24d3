#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
// Leads back to the menu when the backend no longer knows of the match. Not for who was signed out, which tells its own
// reason, nor in a match that was opened without a search.
class MatchCancelledBehaviour : public eng::Component {
  DESCRIBED(MatchCancelledBehaviour)
 protected:
  void becameActive() override;
};
}  // namespace Quarnel::Menu
