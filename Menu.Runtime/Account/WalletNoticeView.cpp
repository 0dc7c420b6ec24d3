#include "Menu.Runtime/Account/WalletNoticeView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(WalletNoticeView, ModalWindow) {}
}  // namespace Quarnel::Menu
