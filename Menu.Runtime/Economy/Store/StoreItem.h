#pragma once
#include <optional>
#include "Client/PaymentSystem.h"

namespace Quarnel::Menu {
struct StoreOffer {
  eng::Decimal PriceGold;
  Api::Text ImageUrl;
};
// Something that the store sells. Its offer is read each time, so that nobody agrees to a price of yesterday.
struct StoreItem {
  std::optional<int> Rarity;  // of the tank; none: the mystery box

  std::string Title() const;
  std::optional<StoreOffer> Offer() const;  // reactive; none: it is not on sale now
  Client::Reply<Api::TankDto> BuyAsync() const;
};
}  // namespace Quarnel::Menu
