/*
 * Keeps the tanks in the player's account: refuels them, pays what they earn by the day, and
 * carries out repairs, level-ups and purchases. Actions on a tank find it by its id, and refuse by
 * throwing. Where gold is due it is charged before the tank gets what was bought, so a charge that
 * throws gives nothing away. Advance moves fuel, daily counters and earnings on with the clock.
 */
#include "Api/StandIn/Garage.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
void Garage::Advance() {
  Instant& last = _player.account.Refuelled;
  const Instant due = RefuelledBefore(_player.now);
  if (last >= due)
    return;
  // Calendar dates count here, not spans of 24 hours: from 23:00 to 01:00 is 1 day, and two
  // refuellings on one date are 0 days apart. The second one fills the tanks but neither pays nor
  // resets the daily counters.
  const auto days = std::chrono::floor<std::chrono::days>(due) - std::chrono::floor<std::chrono::days>(last);
  // A default Instant stands for no refuelling so far. Counting from it would pay for a huge
  // number of days.
  if (last != Instant())
    PayFor(days.count());
  last = due;
  for (OwnedTank& tank : _player.account.Tanks) {
    tank.FuelUsed = 0;
    if (days.count() > 0)
      tank.ExpToday = tank.Refuels = 0;
  }
}

void Garage::PayFor(int days) {
  Decimal gold;
  for (const OwnedTank& tank : _player.account.Tanks)
    if (const TankDto dto = Describe(tank); !dto.IsFree) {
      const float bonus = Tables::ranks[static_cast<std::size_t>(dto.Rank)].Scale;
      gold = gold + dto.Efficiency2 * Tables::goldADay * (Decimal::ofFloat(bonus) + 1) * days;
    }
  gold = gold.shortest();
  if (gold == 0)
    return;
  _player.ChangeGold(gold, "game");
  _notifications.WalletNotificationArrives(
      {.Type = "daily reward", .Status = "approved", .Currency = "ZELT", .Amount = gold});
}

OwnedTank& Garage::Owned(const std::string& id) {
  const auto found = std::ranges::find(_player.account.Tanks, id, &OwnedTank::Id);
  return found != _player.account.Tanks.end() ? *found : throw Refusal{404, "tank_not_found:" + id};
}
OwnedTank& Garage::Paid(const std::string& id) {
  OwnedTank& tank = Owned(id);
  return Describe(tank).IsFree ? throw Refusal{400, "This is not for the free tank"} : tank;
}
TankDto Garage::AddTank(const std::string& design) {
  // The id comes from the count before the tank is added: after two tanks comes "tank-3". It stays
  // unique only while no tank is removed.
  auto& tanks = _player.account.Tanks;
  return Describe(tanks.emplace_back(OwnedTank{.Id = "tank-" + std::to_string(tanks.size() + 1), .Design = design}));
}
PageDtoTankDto Garage::GetMeTanks(Optional<int> page, Optional<int> size) {
  std::vector<TankDto> all;
  for (const OwnedTank& tank : _player.account.Tanks)
    all.push_back(Describe(tank));
  return PageOf<PageDtoTankDto>(all, page, size);
}

void Garage::RepairTankByUniqueId(std::string id) {
  OwnedTank& tank = Owned(id);
  _player.ChangeGold(-Describe(tank).RepairCostGold);
  tank.Wear = 0;
}
void Garage::UserTankRestoreFuel(std::string id) {
  OwnedTank& tank = Owned(id);
  if (tank.Refuels >= Tables::refuels)
    throw Refusal{400, "not_have_energy_restore_attempts:none are left today"};
  _player.ChangeGold(-Tables::refuelCost);
  ++tank.Refuels;
  tank.FuelUsed = 0;
}
void Garage::PostUserTankLevelUp(std::string id, int level) {
  OwnedTank& tank = Owned(id);
  const TankDto dto = Describe(tank);
  const auto cost = std::ranges::find_if(*dto.LevelUpCosts, [&](const auto& c) { return c->Level == level; });
  if (cost == dto.LevelUpCosts->end())
    throw Refusal{400, "level " + std::to_string(level) + " can't be bought"};
  _player.ChangeGold(-(*cost)->Gold);
  // LevelUps holds a difference, not the level itself: from level 5 to 7 it grows by 2.
  tank.LevelUps += level - dto.Level;
}
void Garage::UserPostTankDistributePoints(std::string id, TankDistributePointsDto points) {
  OwnedTank& tank = Paid(id);
  // The points are added to a copy, so a refusal at a later part leaves the tank as it was.
  TankDistributePointsDto after = tank.Points;
  int free = Describe(tank).PointsFree;
  for (const auto& [part, row] : {std::pair(&TankDistributePointsDto::Body, &Tables::parts.Body),
                                  {&TankDistributePointsDto::Chassis, &Tables::parts.Chassis},
                                  {&TankDistributePointsDto::Tower, &Tables::parts.Tower},
                                  {&TankDistributePointsDto::Barrel, &Tables::parts.Barrel}}) {
    const int share = points.*part;
    // Free points shrink from part to part: with 5 free, 3 for the body leave 2, and 3 for the
    // chassis are refused.
    if (share < 0 || share > free || after.*part + share > (*row)->Limit)
      throw Refusal{400, "There are not enough points, or the part takes no more"};
    after.*part += share;
    free -= share;
  }
  tank.Points = after;
}
void Garage::UserBuyTankStar(std::string id, BuyTankStarRequestDto request) {
  OwnedTank& tank = Paid(id);
  const TankStarProduct* star = StarOf(request.Level);
  if (!star || request.Slot < 0 || request.Slot >= Tables::starSlots || Describe(tank).Level < star->MinTankLevel)
    throw Refusal{400, "This tank can't have that star there"};
  // Makes sure that the slot exists before it is referred to; new slots hold 0, which means no
  // star.
  tank.Stars.resize(Tables::starSlots);
  std::int32_t& slot = tank.Stars[static_cast<std::size_t>(request.Slot)];
  if (slot >= star->Level)
    throw Refusal{400, "There is a star as good as that already"};
  _player.ChangeGold(-star->Gold);
  slot = star->Level;
}

TankPerkType Garage::BuyPerkTankByUniqueId(std::string id) {
  OwnedTank& tank = Paid(id);
  if (tank.PerkBought)
    throw Refusal{400, "next_perk_not_consumed:accept or decline the last one first"};
  const auto next = Describe(tank).NextPerk;
  if (!next)
    throw Refusal{400, "next_perk_not_available:this tank has all its perks"};
  _player.ChangeGold(-Tables::perkCost);
  tank.PerkBought = true;
  return *next;
}
void Garage::AcceptPerkTank(std::string id) {
  OwnedTank& tank = Owned(id);
  if (!tank.PerkBought)
    throw Refusal{400, "next_perk_not_available:there is none to accept"};
  // BuyPerkTankByUniqueId sets PerkBought only when there is a next perk, so NextPerk is read
  // without a check.
  tank.Perk = static_cast<int>(*Describe(tank).NextPerk);
  tank.PerkBought = false;
}
}  // namespace Quarnel::Api::StandIn
