#include "Api/StandIn/Shop.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
Shop::Shop(Player& player, Garage& garage)
    : player_(player),
      garage_(garage),
      boosters_{{.Type = BoosterType::ImproveDamage, .Price = 10},
                {.Type = BoosterType::Microstun, .Price = 15},
                {.Type = BoosterType::Slowdown, .Price = 12},
                {.Type = BoosterType::TransparentBullets, .Price = 20}},
      store_{.MysteryBoxList = {{StoreMysteryBoxItemDto{.Id = 1, .PriceGold = 300}}}, .Tanks = {{}}} {
  for (const int rarity : {0, 1, 2})
    store_.Tanks->push_back(StoreTankItemDto{.Id = 10 + rarity,
                                             .Rarity = rarity,
                                             .PriceGold = 200 + 250 * rarity,
                                             .Efficiency = 10 + 20 * rarity,
                                             .DailyRewardGold = 4 + 6 * rarity,
                                             .MintedCurrent = 90 - 20 * rarity,
                                             .MintedTotal = 100});
}

std::int32_t& Shop::CountOf(BoosterType type) {
  UserDto& account = player_.account;
  switch (type) {
    case BoosterType::ImproveDamage: return account.BoosterImproveDamage;
    case BoosterType::Microstun: return account.BoosterMicroStun;
    case BoosterType::Slowdown: return account.BoosterSlowdown;
    case BoosterType::TransparentBullets: return account.BoosterTransparentBullets;
    default: throw Refusal{400, "no such booster"};
  }
}
void Shop::TellCounts() const {
  const UserDto& account = player_.account;
  player_.Tell(UserEventDataUser{.BoosterImproveDamage = account.BoosterImproveDamage,
                                 .BoosterMicroStun = account.BoosterMicroStun,
                                 .BoosterSlowdown = account.BoosterSlowdown,
                                 .BoosterTransparentBullets = account.BoosterTransparentBullets});
}
OperationResult Shop::UserBuyBooster(BoosterBuyRequest request) {
  std::int32_t& have = CountOf(request.Type);
  const int count = request.Count.value_or(1);
  if (count < 1 || count > 1000)
    return {.Success = false, .Message = "from 1 to 1000 boosters"};
  for (const BoosterItem& item : boosters_)
    if (item.Type == request.Type)
      player_.ChangeGold(-(item.Price * count));
  have += count;
  TellCounts();
  return {.Success = true};
}
void Shop::UserUseBooster(BoosterUseRequest request) {
  TankDto& tank = garage_.Tank(request.TankId.value_or(""));
  std::int32_t& have = CountOf(request.Type.value_or(BoosterType::None));
  if (have < 1)
    throw Refusal{400, "not_have_boosters:none are left"};
  --have;
  tank.Booster = request.Type;
  TellCounts();
  player_.Tell(UserEventDataTank{.TankId = tank.UniqueId, .Booster = tank.Booster});
}

BuyStoreItemResponseDto Shop::UserBuyStore(int id) {
  const auto deliver = [&](const Decimal& price, int rarity) -> BuyStoreItemResponseDto {
    player_.ChangeGold(-price);
    const TankDto& tank = garage_.AddTank(rarity);
    player_.Tell(UserEventDataTank{.TankId = tank.UniqueId, .Add = true});
    return {.Tank = tank};
  };
  for (const auto& box : *store_.MysteryBoxList)
    if (box->Id == id)
      return deliver(box->PriceGold, boxes_++ % 3);
  for (auto& item : *store_.Tanks)
    if (item->Id == id) {
      if (item->MintedCurrent >= item->MintedTotal)
        throw Refusal{400, "all of these tanks are sold"};
      const BuyStoreItemResponseDto bought = deliver(item->PriceGold, item->Rarity);
      ++item->MintedCurrent;
      player_.Tell(
          UserEventDataStore{.Id = id, .MintedCurrent = item->MintedCurrent, .MintedTotal = item->MintedTotal});
      return bought;
    }
  throw Refusal{404, "no item " + std::to_string(id) + " is on sale"};
}
}  // namespace Quarnel::Api::StandIn
