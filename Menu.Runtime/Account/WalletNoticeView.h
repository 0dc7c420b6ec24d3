#pragma once
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class WalletNoticeView : public ModalWindow {  // tells how a deposit or a withdrawal has ended
  DESCRIBED(WalletNoticeView)
 public:
  void Setup(const std::string& markup) { _message->text = markup; }

 private:
  eng::Part<eng::Label> _message{this, "message"};
};
}  // namespace Quarnel::Menu
