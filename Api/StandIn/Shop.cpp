#include "Api/StandIn/Shop.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
// ---- boosters
std::int32_t& Shop::CountOf(BoosterType type) {
  UserDto& user = _player.account.User;
  switch (type) {
    case BoosterType::ImproveDamage: return user.BoosterImproveDamage;
    case BoosterType::Microstun: return user.BoosterMicroStun;
    case BoosterType::Slowdown: return user.BoosterSlowdown;
    case BoosterType::TransparentBullets: return user.BoosterTransparentBullets;
    default: throw Refusal{400, "There is no such booster"};
  }
}
List<Optional<BoosterItem>> Shop::UserGetBoosterList() { return PartOf(Tables::boosters, {}, {}); }
OperationResult Shop::UserBuyBooster(BoosterBuyRequest request) {
  std::int32_t& have = CountOf(request.Type);
  const int count = request.Count.value_or(1);
  if (count < 1 || count > 1000)
    return {.Success = false, .Message = "From 1 to 1000 boosters"};
  _player.ChangeGold(-(std::ranges::find(Tables::boosters, request.Type, &BoosterItem::Type)->Price * count));
  have += count;
  return {.Success = true};
}
void Shop::UserUseBooster(BoosterUseRequest request) {
  OwnedTank& tank = _garage.Owned(request.TankId.value_or(""));
  std::int32_t& have = CountOf(request.Type.value_or(BoosterType::None));
  if (have < 1)
    throw Refusal{400, "not_have_boosters:none are left"};
  --have;
  tank.Booster = request.Type;
}

// ---- tanks
StoreItemListDto Shop::OfferAfter(const std::vector<std::int32_t>& bought) {
  StoreItemListDto offer{.MysteryBoxList = {{Tables::mysteryBox}}, .Tanks = {{}}};
  for (StoreTankItemDto item : Tables::tanksOnSale) {
    item.Efficiency = Tables::efficiency[static_cast<std::size_t>(item.Rarity)];
    item.DailyRewardGold = item.Efficiency * Tables::goldADay;
    item.MintedCurrent += static_cast<int>(std::ranges::count(bought, item.Id));
    if (item.MintedCurrent < item.MintedTotal)
      offer.Tanks->push_back(item);
  }
  return offer;
}
// Of the designs of a rarity one after the other, so that each purchase brings another tank.
static std::string DesignOf(int rarity, std::size_t number) {
  std::vector<std::string> names;
  for (const Tables::TankDesign& design : Tables::designs)
    if (design.rarity == rarity && !design.isFree)
      names.push_back(design.name);
  return names[number % names.size()];
}
BuyStoreItemResponseDto Shop::UserBuyStore(int id) {
  auto& bought = _player.account.Bought;
  const auto deliver = [&](const Decimal& price, int rarity) -> BuyStoreItemResponseDto {
    _player.ChangeGold(-price);
    bought.push_back(id);
    return {.Tank = _garage.AddTank(DesignOf(rarity, bought.size()))};
  };
  if (id == Tables::mysteryBox.Id)
    return deliver(Tables::mysteryBox.PriceGold,
                   Tables::mysteryRarities[std::ranges::count(bought, id) % Tables::mysteryRarities.size()]);
  const StoreItemListDto offer = UserGetStoreList();
  for (const auto& item : *offer.Tanks)
    if (item->Id == id)
      return deliver(item->PriceGold, item->Rarity);
  throw Refusal{404, "This is not on sale any more"};
}
}  // namespace Quarnel::Api::StandIn
