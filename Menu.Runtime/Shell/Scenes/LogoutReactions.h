// What happens when the backend signs the player out, as when the account is used elsewhere. Each stands in the scene
// where it belongs.
#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class LogoutPopupBehaviour : public eng::Component {  // tells why
  DESCRIBED(LogoutPopupBehaviour)
 protected:
  void becameActive() override;
};
class LogoutMenuBehaviour : public eng::Component {  // leads the menu to the sign-in screen
  DESCRIBED(LogoutMenuBehaviour)
 protected:
  void becameActive() override;
};
// Leaves the match, also when it was still loading at the time. Who was never signed in stays.
class LogoutGameBehaviour : public eng::Component {
  DESCRIBED(LogoutGameBehaviour)
 protected:
  void becameActive() override;
};
}  // namespace Quarnel::Menu
