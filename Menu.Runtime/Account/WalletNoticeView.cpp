#include "Menu.Runtime/Account/WalletNoticeView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(WalletNoticeView, ModalWindow, "Quarnel.Menu.Notification.WalletNoticeView") {}
}  // namespace Quarnel::Menu
