#pragma once
#include "Menu.Runtime/Shared/Widgets/LongText.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class WalletNoticeView : public ModalWindow {  // tells how a deposit or a withdrawal has ended
  DESCRIBED(WalletNoticeView)
 public:
  void Setup(const std::string& markup) { SetLongText(*_message, markup, 592, 480); }

 private:
  eng::Part<eng::Label> _message{this, "message"};
};
}  // namespace Quarnel::Menu
