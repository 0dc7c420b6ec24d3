// A button with a price: <buy-button name="buy" text="Repair"/>. Below it stands why nothing can be bought while a
// payment takes long.
#pragma once
#include "Engine/Data/Decimal.h"
#include "Engine/Ui/Button.h"

namespace Quarnel::Menu {
class BuyButton : public eng::Button {
  DESCRIBED(BuyButton)
 public:
  void SetPrice(const eng::Decimal& gold);

 private:
  eng::Part<eng::Label> _priceText{this, "price"};
};
}  // namespace Quarnel::Menu
