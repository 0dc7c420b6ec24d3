#include "Api/Records/Store.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(StoreTankItemDto) {
  FIELD(Id, Required);
  FIELD(Rarity, Required);
  FIELD(ImageUrl);
  FIELD(PriceGold, Required);
  FIELD(Efficiency, Required);
  FIELD(DailyRewardGold, Required);
  FIELD(MintedCurrent, Required);
  FIELD(MintedTotal, Required);
}
FIELDS(StoreMysteryBoxItemDto) {
  FIELD(Id, Required);
  FIELD(ImageUrl);
  FIELD(PriceGold, Required);
}
FIELDS(StoreItemListDto) {
  FIELD(MysteryBoxList, Required);
  FIELD(Tanks, Required);
}
FIELDS(BuyStoreItemResponseDto) { FIELD(Tank); }
FIELDS(BoosterItem) {
  FIELD(Type, Required);
  FIELD(Price, Required);
}
PAGE_FIELDS(PageDtoBoosterItem)
FIELDS(BoosterBuyRequest) {
  FIELD(Type, Required);
  FIELD(Count);
}
FIELDS(BoosterUseRequest) {
  FIELD(Type);
  FIELD(TankId, Required);
}
}  // namespace Quarnel::Api
