#include "Menu.Runtime/Economy/Store/StoreItem.h"
#include "Client/Game.h"
#include "Client/StoreSystem.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::StoreSystem;

std::string StoreItem::Title() const {
  return Rarity ? LocalizationManager::Translate(fmt::format("rarity_{}_title", *Rarity)) + " tank" : "Mystery Box";
}
template <class F>
static auto Read(const std::optional<int>& rarity, F member) -> decltype(member(Api::StoreTankItemDto())) {
  const auto& store = *Game::Get<StoreSystem>();
  if (!rarity) {
    const auto box = store.MysteryBox();
    return box ? member(*box) : decltype(member(*box))();
  }
  const auto tank = store.Tanks[*rarity];
  return tank ? member(*tank) : decltype(member(*tank))();
}
std::optional<eng::Decimal> StoreItem::PriceGold() const {
  return Read(Rarity, [](const auto& item) { return std::optional(item.PriceGold); });
}
Api::Text StoreItem::ImageUrl() const {
  return Read(Rarity, [](const auto& item) { return item.ImageUrl; });
}
Client::Reply<Api::TankDto> StoreItem::BuyAsync() const {
  auto& payments = *Game::Get<Client::PaymentSystem>();
  return Rarity ? payments.BuyTankByRarityAsync(*Rarity) : payments.BuyMysteryBoxAsync();
}
}  // namespace Quarnel::Menu
