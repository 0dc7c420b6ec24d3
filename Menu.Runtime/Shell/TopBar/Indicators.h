// Small signs that follow the state of the program.
#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class ConnectionStateView : public eng::Component {  // while the player is signed in, but live events don't come
  DESCRIBED(ConnectionStateView)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> _sign{this, "sign"};
};

class AppVersionView
    : public eng::Component {  // in the label beside it: which version this is, and if there is a later one
  DESCRIBED(AppVersionView)
 protected:
  void display() override;
};

// The button beside it can be used while the backend offers wallets.
class WalletButtonInteractableViewManager : public eng::Component {
  DESCRIBED(WalletButtonInteractableViewManager)
 protected:
  void display() override;
};

class HangarEmptyBehaviour : public eng::Component {  // the tanks, or, once that is known, that there are none
  DESCRIBED(HangarEmptyBehaviour)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> hangarEmpty{this, "hangar-empty"}, hangarNotEmpty{this, "hangar-not-empty"};
};
}  // namespace Quarnel::Menu
