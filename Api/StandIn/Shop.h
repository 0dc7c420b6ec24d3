#pragma once
#include "Api/Records/SignIn.h"
#include "Api/StandIn/Garage.h"

namespace Quarnel::Api::StandIn {
// Boosters, tanks and mystery boxes for gold.
class Shop {
 public:
  Shop(Player& player, Garage& garage);

  PageDtoBoosterItem ClientGetBoosters() { return PageOf<PageDtoBoosterItem>(boosters_, {}, {}); }
  List<BoosterItem> UserGetBoosterList() { return boosters_; }
  OperationResult UserBuyBooster(BoosterBuyRequest request);
  void UserUseBooster(BoosterUseRequest request);
  StoreItemListDto UserGetStoreList() { return store_; }
  BuyStoreItemResponseDto UserBuyStore(int id);

 private:
  std::int32_t& CountOf(BoosterType type);
  void TellCounts() const;
  Player& player_;
  Garage& garage_;
  std::vector<BoosterItem> boosters_;
  StoreItemListDto store_;
  int boxes_ = 0;  // opened
};
}  // namespace Quarnel::Api::StandIn
