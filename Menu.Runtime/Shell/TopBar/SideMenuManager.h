// Who plays, beside the ways that the side menu offers: whichever button is pressed, the menu goes.
#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class SideMenuManager : public eng::Component {
  DESCRIBED(SideMenuManager)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Part<eng::Label> _myNicknameText{this, "nickname"};
};
}  // namespace Quarnel::Menu
