// Tanks, mystery boxes and boosters on sale.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/Tank.h"

namespace Quarnel::Api {
struct StoreTankItemDto {
  RECORD(StoreTankItemDto);
  FIELD(std::int32_t, Id, Required);
  FIELD(std::int32_t, Rarity, Required);
  FIELD(Text, ImageUrl);
  FIELD(Decimal, PriceGold, Required);
  FIELD(Decimal, Efficiency, Required);
  FIELD(Decimal, DailyRewardGold, Required);
  FIELD(std::int32_t, MintedCurrent, Required);
  FIELD(std::int32_t, MintedTotal, Required);
};

struct StoreMysteryBoxItemDto {
  RECORD(StoreMysteryBoxItemDto);
  FIELD(std::int32_t, Id, Required);
  FIELD(Text, ImageUrl);
  FIELD(Decimal, PriceGold, Required);
};

struct StoreItemListDto {
  RECORD(StoreItemListDto);
  FIELD(List<Optional<StoreMysteryBoxItemDto>>, MysteryBoxList, Required);
  FIELD(List<Optional<StoreTankItemDto>>, Tanks, Required);
};

struct BuyStoreItemResponseDto {
  RECORD(BuyStoreItemResponseDto);
  FIELD(Optional<TankDto>, Tank);
};

struct BoosterItem {
  RECORD(BoosterItem);
  FIELD(BoosterType, Type, Required);
  FIELD(Decimal, Price, Required);
};

PAGE(PageDtoBoosterItem, BoosterItem);
struct BoosterBuyRequest {
  RECORD(BoosterBuyRequest);
  FIELD(BoosterType, Type, Required);
  FIELD_DEFAULT(Optional<std::int32_t>, Count, 1);
};

struct BoosterUseRequest {
  RECORD(BoosterUseRequest);
  FIELD(Optional<BoosterType>, Type);
  FIELD(Text, TankId, Required);
};
}  // namespace Quarnel::Api
