#include "Api/StandIn/Garage.h"
#include <algorithm>
#include <array>
#include "Api/Records/TankStatistics.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
static constexpr int starSlots = 5;

Garage::Garage(Player& player) : player_(player) {
  for (const int rarity : {0, 0, 1, 2})
    AddTank(rarity);
  tanks_[0].Durability = 64;
  tanks_[0].RepairCostGold = 18;
  tanks_[1].Fuel = 3;
}

static TankImage ImageOf(int rarity) {
  const std::array folders{"common/21047", "rare/103000", "legendary/200000"};
  const std::string folder =
      std::string("resources://images/tanks/generated/") + folders[static_cast<std::size_t>(rarity)];
  return {.Full = folder + "/full.png",
          .Trimmed = folder + "/trimmed.png",
          .Half = folder + "/half.png",
          .Small = folder + "/small.png"};
}
const TankDto& Garage::AddTank(int rarity) {
  const int number = ++lastTank_;
  const std::array countries{"ru", "de", "fr", "cn"};
  const TankStats base{.Speed = 42000 + 3000 * rarity,
                       .Armor = 55000 + 4000 * rarity,
                       .Ricochet = 12000,
                       .ShootSpeed = 38000 + 1000 * (number % 5),
                       .Damage = 47000 + 5000 * rarity,
                       .Luck = 10000,
                       .TimeBonus = 8000};
  const auto part = [](TankStats perPoint) { return TankPart{.StatsPerPoint = perPoint}; };
  TankDto tank{
      .UniqueId = "tank-" + std::to_string(number),
      .Rarity = rarity,
      .Name = "Tank number " + std::to_string(number),
      .ShortName = "T-" + std::to_string(number),
      .Level = 3,
      .LevelAvailable = 5,
      .Exp = 260,
      .PrevLevelExp = 200,
      .NextLevelExp = 400,
      .Durability = 100,
      .Tags = "IMMRR",
      .Country = countries[static_cast<std::size_t>(number) % countries.size()],
      .Image = ImageOf(rarity),
      .Model = TankModel(),
      .BaseStats = base,
      .LevelUpStats = TankStats(),
      .Stats = base,
      .MaxBaseStats = base,
      .MaxStats = TankStats{.Speed = 100000,
                            .Armor = 100000,
                            .Ricochet = 100000,
                            .ShootSpeed = 100000,
                            .Damage = 100000,
                            .Luck = 100000,
                            .TimeBonus = 100000},
      .Perks = {{TankPerkType::None}},
      .Effects = {{}},
      .BaseEffects = {{}},
      .FmStats = TankStatisticDto{.Battles = 12, .Win = 7, .Lose = 5, .DamageProduced = 4300, .Kill = 21, .Death = 9},
      .RftStats = TankStatisticDto(),
      .ExpGainedPerDay = 40,
      .MaxExpPerDay = 100,
      .NextPerk = TankPerkType::Dodger,
      .PerkCost = 80,
      .PointsFree = 2,
      .PartBody = part({.Armor = 900, .Ricochet = 400}),
      .PartChassis = part({.Speed = 800, .TimeBonus = 300}),
      .PartTower = part({.ShootSpeed = 700, .Luck = 300}),
      .PartBarrel = part({.Damage = 900}),
      .Fuel = 10,
      .FuelMax = 10,
      .FuelRestoreLimit = 3,
      .FuelRestoreCost = 25,
      .Deposit = 150 + 350 * rarity,
      .Stars = std::vector<Optional<TankStar>>(starSlots, TankStar()),
      .Rating = 100 * rarity,
      .Rank = rarity,
      .LevelUpCosts = {{TankLevelUpCostDto{.Level = 4, .Gold = 60, .Points = 2, .Efficiency = 5},
                        TankLevelUpCostDto{.Level = 5, .Gold = 140, .Points = 4, .Efficiency = 11}}},
      .Efficiency = 10 + 20 * rarity,
      .Efficiency2 = 10 + 20 * rarity,
      .FuelResetDelaySeconds = 6 * 3600};
  return tanks_.emplace_back(std::move(tank));
}
TankDto& Garage::Tank(const std::string& id) {
  const auto found = std::ranges::find(tanks_, Text(id), &TankDto::UniqueId);
  return found != tanks_.end() ? *found : throw Refusal{404, "tank_not_found:" + id};
}
void Garage::TellChange(const TankDto& tank) const {
  player_.Tell(UserEventDataTank{.TankId = tank.UniqueId, .Dirty = true});
}

void Garage::RepairTankByUniqueId(std::string id) {
  TankDto& tank = Tank(id);
  player_.ChangeGold(-tank.RepairCostGold);
  tank.Durability = 100;
  tank.RepairCostGold = 0;
  TellChange(tank);
}
void Garage::UserTankRestoreFuel(std::string id) {
  TankDto& tank = Tank(id);
  if (tank.FuelRestoreCount >= tank.FuelRestoreLimit)
    throw Refusal{400, "not_have_energy_restore_attempts:none are left today"};
  player_.ChangeGold(-tank.FuelRestoreCost.value_or(0));
  ++tank.FuelRestoreCount;
  tank.Fuel = tank.FuelMax;
  TellChange(tank);
}
void Garage::PostUserTankLevelUp(std::string id, int level) {
  TankDto& tank = Tank(id);
  const auto cost = std::ranges::find_if(*tank.LevelUpCosts, [&](const auto& c) { return c->Level == level; });
  if (cost == tank.LevelUpCosts->end())
    throw Refusal{400, "level " + std::to_string(level) + " can't be bought"};
  player_.ChangeGold(-(*cost)->Gold);
  tank.Level = level;
  tank.PointsFree += (*cost)->Points;
  tank.LevelUpCosts->erase(tank.LevelUpCosts->begin(), cost + 1);
  TellChange(tank);
}
void Garage::UserPostTankDistributePoints(std::string id, TankDistributePointsDto points) {
  TankDto& tank = Tank(id);
  const std::pair<TankPart&, int> shares[] = {{*tank.PartBody, points.Body},
                                              {*tank.PartChassis, points.Chassis},
                                              {*tank.PartTower, points.Tower},
                                              {*tank.PartBarrel, points.Barrel}};
  int sum = 0;
  for (const auto& [part, share] : shares)
    sum += share < 0 ? throw Refusal{400, "points can't be taken back"} : std::min(share, tank.PointsFree + 1);
  if (sum > tank.PointsFree)
    throw Refusal{400, "there are only " + std::to_string(tank.PointsFree) + " points"};
  for (const auto& [part, share] : shares) {
    part.PointsUsed += share;
    for (int i = 0; i < share; ++i)
      tank.Stats = *tank.Stats + *part.StatsPerPoint;
  }
  tank.PointsFree -= sum;
  tank.PointsUsed += sum;
  TellChange(tank);
}

PageDtoTankStarProduct Garage::ClientGetStars() {
  const std::vector<TankStarProduct> stars{{.Level = 1, .Gold = 50, .MinTankLevel = 1},
                                           {.Level = 2, .Gold = 120, .MinTankLevel = 3},
                                           {.Level = 3, .Gold = 300, .MinTankLevel = 5}};
  return PageOf<PageDtoTankStarProduct>(stars, {}, {});
}
void Garage::UserBuyTankStar(std::string id, BuyTankStarRequestDto request) {
  TankDto& tank = Tank(id);
  const PageDtoTankStarProduct stars = ClientGetStars();
  const auto star = std::ranges::find_if(*stars.Content, [&](const auto& s) { return s->Level == request.Level; });
  if (star == stars.Content->end() || request.Slot < 0 || request.Slot >= starSlots ||
      tank.Level < (*star)->MinTankLevel)
    throw Refusal{400, "this tank can't have that star there"};
  player_.ChangeGold(-(*star)->Gold);
  (*tank.Stars)[static_cast<std::size_t>(request.Slot)] = TankStar{.Level = request.Level, .Gold = (*star)->Gold};
  tank.Efficiency2 += 5 * request.Level;
  TellChange(tank);
}

TankPerkType Garage::BuyPerkTankByUniqueId(std::string id) {
  TankDto& tank = Tank(id);
  if (!tank.NextPerk)
    throw Refusal{400, "next_perk_not_available:this tank has all its perks"};
  player_.ChangeGold(-tank.PerkCost);
  return *tank.NextPerk;
}
void Garage::AcceptPerkTank(std::string id) {
  TankDto& tank = Tank(id);
  if (!tank.NextPerk)
    throw Refusal{400, "next_perk_not_available:there is none to accept"};
  tank.Perks = {{*tank.NextPerk}};
  DeclinePerkTank(id);
}
void Garage::DeclinePerkTank(std::string id) {
  TankDto& tank = Tank(id);
  tank.NextPerk.reset();
  TellChange(tank);
}

TankLeaderboardDto Garage::TankLeaderboardGet(Optional<int>, Optional<int>) {
  std::vector<const TankDto*> best;
  for (const TankDto& tank : tanks_)
    best.push_back(&tank);
  std::ranges::sort(best, [](const TankDto* a, const TankDto* b) {
    return a->Rating != b->Rating ? a->Rating > b->Rating : a < b;  // the older one first
  });
  TankLeaderboardDto board{.Pinned = {{}}, .Rows = {{}}, .Total = static_cast<int>(best.size())};
  for (const TankDto* tank : best)
    board.Rows->push_back(TankLeaderboardRowDto{.Position = static_cast<int>(board.Rows->size()) + 1,
                                                .UserNickname = player_.account.Nickname,
                                                .UserUniqueId = player_.account.UniqueId,
                                                .TankName = tank->Name,
                                                .TankShortName = tank->ShortName,
                                                .TankUniqueId = tank->UniqueId,
                                                .Rating = tank->Rating,
                                                .Rank = tank->Rank});
  board.Pinned->push_back(board.Rows->front());
  return board;
}
}  // namespace Quarnel::Api::StandIn
