#pragma once
#include "Api/Records/SignIn.h"
#include "Api/StandIn/Garage.h"

namespace Quarnel::Api::StandIn {
// Boosters, tanks and mystery boxes for gold.
class Shop {
 public:
  Shop(Player& player, Garage& garage) : _player(player), _garage(garage) {}

  List<Optional<BoosterItem>> UserGetBoosterList();
  OperationResult UserBuyBooster(BoosterBuyRequest request);
  void UserUseBooster(BoosterUseRequest request);
  StoreItemListDto UserGetStoreList() { return OfferAfter(_player.account.Bought); }
  static StoreItemListDto OfferAfter(const std::vector<std::int32_t>& bought);  // without what is sold out
  BuyStoreItemResponseDto UserBuyStore(int id);

 private:
  std::int32_t& CountOf(BoosterType type);
  Player& _player;
  Garage& _garage;
};
}  // namespace Quarnel::Api::StandIn
