// Who plays, and the ways that the side menu offers.
#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class SideMenuManager : public eng::Component {
  DESCRIBED(SideMenuManager)
 protected:
  void display() override;

 private:
  void LogOut();
  eng::Part<eng::Label> _myNicknameText{this, "nickname"};
};
}  // namespace Quarnel::Menu
