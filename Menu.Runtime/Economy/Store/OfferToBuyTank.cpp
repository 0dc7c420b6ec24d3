#include "Menu.Runtime/Economy/Store/OfferToBuyTank.h"

namespace Quarnel::Menu {
static eng::Task<bool> IsStoreWanted(eng::Task<std::string> answer) { co_return co_await std::move(answer) == "store"; }

eng::Task<bool> OfferToBuyTankAsync(eng::Component& owner) {
  return IsStoreWanted(
      ModalWindowManager::Instance().Open<ModalWindow>(owner, "menu/economy/buy-tank.xml").WaitCloseAsync());
}
}  // namespace Quarnel::Menu
