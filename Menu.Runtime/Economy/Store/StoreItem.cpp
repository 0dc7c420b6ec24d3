#include "Menu.Runtime/Economy/Store/StoreItem.h"
#include "Client/Game.h"
#include "Client/StoreSystem.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::StoreSystem;

std::string StoreItem::Title() const {
  if (!Rarity)
    return LocalizationManager::Translate("Mystery Box");
  return LocalizationManager::Format("{} tank",
                                     LocalizationManager::Translate(fmt::format("rarity_{}_title", *Rarity)));
}
std::optional<StoreOffer> StoreItem::Offer() const {
  const auto& store = *Game::Get<StoreSystem>();
  const auto of = [](const auto& item) {
    return item ? std::optional<StoreOffer>({item->PriceGold, item->ImageUrl}) : std::nullopt;
  };
  return Rarity ? of(store.Tanks[*Rarity]) : of(store.MysteryBox());
}
Client::Reply<Api::TankDto> StoreItem::BuyAsync() const {
  auto& payments = *Game::Get<Client::PaymentSystem>();
  return Rarity ? payments.BuyTankByRarityAsync(*Rarity) : payments.BuyMysteryBoxAsync();
}
}  // namespace Quarnel::Menu
