#include "Api/Records/Store.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(StoreTankItemDto)
RECORD_RULES(StoreMysteryBoxItemDto)
RECORD_RULES(StoreItemListDto)
RECORD_RULES(BuyStoreItemResponseDto)
RECORD_RULES(BoosterItem)
RECORD_RULES(PageDtoBoosterItem)
RECORD_RULES(BoosterBuyRequest)
RECORD_RULES(BoosterUseRequest)
}  // namespace Quarnel::Api
