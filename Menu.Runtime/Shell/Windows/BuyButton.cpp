#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Client/Game.h"
#include "Client/PaymentSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(BuyButton, eng::Button) {}

void BuyButton::display() { _why->setActive(Client::Game::Get<Client::PaymentSystem>()->TakesLong()); }
void BuyButton::SetPrice(const eng::Decimal& gold) { _priceText->text = FormatCurrencyValue(gold); }
}  // namespace Quarnel::Menu
