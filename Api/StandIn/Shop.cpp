/*
 * Sells boosters, tanks and mystery boxes for gold, and puts boosters on tanks. What a player has
 * bought is a list of item ids in the account, and both the tanks left and the content of the next
 * box are computed from it, so nothing else has to be stored. Purchases take the gold first: if
 * ChangeGold throws, neither the count of boosters, the list nor the garage has changed. What
 * can't be done ends in a Refusal or, for a wrong number of boosters, in an unsuccessful result.
 */
#include "Api/StandIn/Shop.h"
#include <ranges>
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
// ---- boosters
std::int32_t& Shop::CountOf(BoosterType type) {
  UserDto& user = _player.account.User;
  // Gives a reference, through which the callers change the count in the account. They also rely
  // on it to refuse a type that has no count, None included, before they do anything else.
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
  // The search finds its row because CountOf has let only the four types through, each of which
  // has a price in Tables::boosters. Three of Slowdown cost 1.75 * 3 = 5.25.
  _player.ChangeGold(-(std::ranges::find(Tables::boosters, request.Type, &BoosterItem::Type)->Price * count));
  have += count;
  return {.Success = true};
}
void Shop::UserUseBooster(BoosterUseRequest request) {
  OwnedTank& tank = _garage.Owned(request.TankId.value_or(""));
  std::int32_t& have = CountOf(request.Type.value_or(BoosterType::None));
  // Asked before the count is looked at: the first request may have used the last booster, and its
  // repetition must not be refused.
  if (tank.Booster == request.Type)
    return;  // asked for again, since the first answer came too late
  if (have < 1)
    throw Refusal{400, "not_have_boosters:none are left"};
  --have;
  tank.Booster = request.Type;
}

// ---- tanks
static int LeftOf(const Tables::TankOnSale& tank, const std::vector<std::int32_t>& bought) {
  // Of Vesper 400 are made and 399 sold, so one is left, and none once the player has bought it.
  return tank.made - tank.sold - static_cast<int>(std::ranges::count(bought, tank.id));
}
StoreItemListDto Shop::OfferAfter(const std::vector<std::int32_t>& bought) {
  StoreItemListDto offer{.MysteryBoxList = {{Tables::mysteryBox}}, .Tanks = {{}}};
  for (const Tables::TankOnSale& each : Tables::tanksOnSale)
    if (const int left = LeftOf(each, bought); left > 0) {
      // Describes a tank of this design as it is when new, for a player without any figures.
      const TankDto tank = StandIn::Describe({.Design = each.design}, {});
      offer.Tanks->push_back(StoreTankItemDto{.Id = each.id,
                                              .Rarity = tank.Rarity,
                                              .ImageUrl = tank.Image->Half,
                                              .PriceGold = each.gold,
                                              .Efficiency = tank.Efficiency2,
                                              .DailyRewardGold = tank.Efficiency2 * Tables::goldADay,
                                              .MintedCurrent = each.made - left,
                                              .MintedTotal = each.made});
    }
  return offer;
}
// The one that the player has least often, so that each box brings another tank.
static const std::string& DesignFor(const std::vector<OwnedTank>& tanks, Tables::Rarity rarity) {
  auto designs = Tables::designs | std::views::filter([&](const Tables::TankDesign& design) {
                   return design.rarity == rarity && !design.isFree;
                 });
  // Among equals the first in the table wins. The result is dereferenced, so each rarity of a
  // mystery box needs at least one design that isn't free.
  return std::ranges::min_element(designs, {},
                                  [&](const Tables::TankDesign& design) {
                                    return std::ranges::count(tanks, design.name, &OwnedTank::Design);
                                  })
      ->name;
}
BuyStoreItemResponseDto Shop::UserBuyStore(int id) {
  auto& bought = _player.account.Bought;
  // For boxes and tanks alike. Recording the id is what makes the next box another one and the
  // stock smaller.
  const auto deliver = [&](const Decimal& price, const std::string& design) -> BuyStoreItemResponseDto {
    _player.ChangeGold(-price);
    bought.push_back(id);
    return {.Tank = _garage.AddTank(design)};
  };
  if (id == Tables::mysteryBox.Id) {
    // The boxes bought so far choose the rarity, this one not yet counted: the first is rare, the
    // fifth legendary, and the sixth begins again, as 5 % 5 is 0.
    const auto rarity = Tables::mysteryRarities[std::ranges::count(bought, id) % Tables::mysteryRarities.size()];
    return deliver(Tables::mysteryBox.PriceGold, DesignFor(_player.account.Tanks, rarity));
  }
  // A tank that is sold out is passed over, and ends in the same refusal as an unknown id.
  for (const Tables::TankOnSale& tank : Tables::tanksOnSale)
    if (tank.id == id && LeftOf(tank, bought) > 0)
      return deliver(tank.gold, tank.design);
  throw Refusal{404, "This is not on sale any more"};
}
}  // namespace Quarnel::Api::StandIn
