#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Client/Game.h"
#include "Client/PaymentSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
// In templates <still-paying/>: why nothing that costs something can be pressed, once a payment takes long.
class StillPaying : public eng::Component {
  DESCRIBED(StillPaying)
 protected:
  void display() override { _why->setActive(Client::Game::Get<Client::PaymentSystem>()->TakesLong()); }

 private:
  eng::Part<eng::SceneObject> _why{this, "why"};
};
CLASS(StillPaying, eng::Component) {}

CLASS(BuyButton, eng::Button) {}

void BuyButton::SetPrice(const eng::Decimal& gold) { _priceText->text = FormatCurrencyValue(gold); }
}  // namespace Quarnel::Menu
