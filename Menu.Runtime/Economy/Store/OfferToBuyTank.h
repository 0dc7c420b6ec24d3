#pragma once
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
// Suggests to a player without a tank of his own to get one. True: he wants to see the store.
eng::Task<bool> OfferToBuyTankAsync(eng::Component& owner);
}  // namespace Quarnel::Menu
