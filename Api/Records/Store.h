// Tanks, mystery boxes and boosters on sale.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/Tank.h"

namespace Quarnel::Api {
struct StoreTankItemDto {
  RECORD;
  std::int32_t Id = 0;
  std::int32_t Rarity = 0;
  Text ImageUrl;
  Decimal PriceGold;
  Decimal Efficiency;
  Decimal DailyRewardGold;
  std::int32_t MintedCurrent = 0;
  std::int32_t MintedTotal = 0;
};

struct StoreMysteryBoxItemDto {
  RECORD;
  std::int32_t Id = 0;
  Text ImageUrl;
  Decimal PriceGold;
};

struct StoreItemListDto {
  RECORD;
  List<Optional<StoreMysteryBoxItemDto>> MysteryBoxList;
  List<Optional<StoreTankItemDto>> Tanks;
};

struct BuyStoreItemResponseDto {
  RECORD;
  Optional<TankDto> Tank;
};

struct BoosterItem {
  RECORD;
  BoosterType Type{};
  Decimal Price;
};

PAGE(PageDtoBoosterItem, BoosterItem);
struct BoosterBuyRequest {
  RECORD;
  BoosterType Type{};
  Optional<std::int32_t> Count = 1;
};

struct BoosterUseRequest {
  RECORD;
  Optional<BoosterType> Type;
  Text TankId;
};
}  // namespace Quarnel::Api
