#include "Client/StoreSystem.h"
#include "Api/Client/ApiResponse.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Common/ClientUtils.h"

namespace Quarnel::Client {
using Common::TryUpdate;

Task<> StoreSystem::RefreshAsync() {
  const auto reply = co_await Fresh([] { return Backend().Game().UserGetStoreListAsync(); });
  const auto boxes = ItemsOf(reply->MysteryBoxList);
  MysteryBox = boxes.empty() ? nullptr : Shared(boxes[0]);
  Tanks.merge(Present(reply->Tanks), [](const StoreTankItemDto& item) { return Optional<int>(item.Rarity); });
  _itemIdToTankRarity.clear();
  for (const StoreTankItemDto& item : Present(reply->Tanks))
    _itemIdToTankRarity[item.Id] = item.Rarity;
}
void StoreSystem::OnUserEvent(const UserEvent& event) {
  const auto* change = Payload<UserEventDataStore>(event);
  if (!change || !change->Id)
    return Refresh();
  const auto rarity = _itemIdToTankRarity.find(*change->Id);
  const auto cached = rarity == _itemIdToTankRarity.end() ? nullptr : Tanks[rarity->second];
  if (!cached)
    return;
  StoreTankItemDto item = *cached;
  TryUpdate(item.MintedCurrent, change->MintedCurrent);
  TryUpdate(item.MintedTotal, change->MintedTotal);
  Tanks.put(rarity->second, std::move(item));
}

static Optional<int> ItemId(const auto& item) { return item ? Optional<int>(item->Id) : std::nullopt; }

Reply<TankDto> StoreSystem::BuyTankByRarityAsync(int rarity) { return BuyStoreItemAsync(ItemId(Tanks[rarity])); }
Reply<TankDto> StoreSystem::BuyMysteryBoxAsync() { return BuyStoreItemAsync(ItemId(MysteryBox())); }
Reply<TankDto> StoreSystem::BuyStoreItemAsync(Optional<int> itemId) {
  if (!itemId)
    throw ApiException(200, "item not found");
  const auto reply = co_await Backend().Game().UserBuyStoreAsync(*itemId);
  if (reply->Tank)
    Game::Get<GarageSystem>()->PutBought(*reply->Tank);
  co_return Share(reply->Tank);
}
}  // namespace Quarnel::Client
