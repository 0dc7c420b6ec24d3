#pragma once
#include <optional>
#include "Client/PaymentSystem.h"

namespace Quarnel::Menu {
// Something that the store sells. It is read from the store each time, so that nobody agrees to a price of yesterday.
struct StoreItem {
  std::optional<int> Rarity;  // of the tank; none: the mystery box

  std::string Title() const;
  std::optional<eng::Decimal> PriceGold() const;  // reactive; none: it isn't on sale now
  Api::Text ImageUrl() const;
  Client::Reply<Api::TankDto> BuyAsync() const;
};
}  // namespace Quarnel::Menu
