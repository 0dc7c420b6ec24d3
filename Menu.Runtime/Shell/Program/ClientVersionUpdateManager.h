#pragma once
#include "Menu.Runtime/Shell/Windows/Ask.h"

namespace Quarnel::Menu {
class ClientVersionUpdateManager : public eng::Component {  // tells the player that there is a newer version
  DESCRIBED(ClientVersionUpdateManager)
 protected:
  void becameActive() override;

 private:
  eng::Ref<ModalWindow> _dialog;
};
}  // namespace Quarnel::Menu
