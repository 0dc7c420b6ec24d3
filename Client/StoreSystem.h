// The goods on sale: a tank of each rarity and the mystery box. Players buy through the PaymentSystem.
#pragma once
#include "Client/DataSystem.h"

namespace Quarnel::Client {
class StoreSystem final : public DataSystem, Publishes<StoreSystem> {
 public:
  StoreSystem() : DataSystem(WhenCut::FinishesReload, {UserEventType::Store}) {}

  Record<StoreMysteryBoxItemDto> MysteryBox;
  Dictionary<int, Shared<StoreTankItemDto>> Tanks;  // by their rarity

 private:
  friend class PaymentSystem;

  // Both give the tank that the player has got, which stands in the garage already.
  Reply<TankDto> BuyTankByRarityAsync(int rarity);
  Reply<TankDto> BuyMysteryBoxAsync();

  Task<> RefreshAsync() override;
  void OnUserEvent(const UserEvent& event) override;
  Reply<TankDto> BuyStoreItemAsync(Optional<int> itemId);

  std::map<int, int> _itemIdToTankRarity;
};
}  // namespace Quarnel::Client
