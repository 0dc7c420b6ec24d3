/*
 * Works out everything a client is shown about a tank from the little that is stored for it and
 * the tables. `Describe` first fills in what follows directly from the design and the tank, then
 * lets `AddLevels`, `AddParts` and `AddStars` add to the same `TankDto`. Their order matters:
 * parts use up the points that levels have given, and the efficiency needs the deposit of levels
 * and stars together. Nothing here changes the tank.
 */
#include "Api/StandIn/DescribeTank.h"
#include <algorithm>
#include <array>
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
Instant RefuelledBefore(Instant now) {
  // Rounds down to a whole multiple of `fuelLasts` since the epoch, so all tanks are refuelled at
  // the same moments. If fuel lasted six hours, 15:20 UTC would give 12:00.
  return Instant(now.time_since_epoch() - now.time_since_epoch() % eng::Ticks(Tables::fuelLasts));
}
const TankStarProduct* StarOf(int level) {
  // The result points into the table and is null for a level that isn't there, as for an empty
  // slot.
  const auto found = std::ranges::find(Tables::stars, level, &TankStarProduct::Level);
  return found != Tables::stars.end() ? &*found : nullptr;
}
static TankImage ImageOf(const Tables::TankDesign& design) {
  // The rarity is the index, so the order here must be that of the rarities.
  const std::array folders{"common/", "rare/", "legendary/"};
  const std::string folder =
      std::string("resources://images/tanks/generated/") + folders[design.rarity] + design.picture;
  return {.Full = folder + "/full.png",
          .Trimmed = folder + "/trimmed.png",
          .Half = folder + "/large.png",
          .Small = folder + "/half.png"};
}

static void AddLevels(TankDto& dto, const OwnedTank& tank, Tables::Rarity rarity) {
  const auto& levels = Tables::levels;
  // An index into `levels`, not the level's number. More level-ups than the table has rows count
  // as the last row.
  const std::size_t level = std::min(static_cast<std::size_t>(tank.LevelUps), levels.size() - 1);
  // Finds the first row that needs more experience than the tank has; the one before it is
  // reached. With rows at 0, 100 and 300, a tank with 150 reaches the second. It never falls below
  // the level already bought.
  const auto above = std::ranges::upper_bound(levels, tank.Exp, {}, &TankLevelRow::Exp);
  const std::size_t reached = std::max(static_cast<std::size_t>(above - levels.begin()) - 1, level);
  dto.Level = levels[level].Level;
  dto.LevelAvailable = levels[reached].Level;
  dto.MaxExpPerDay = Tables::expOfDay + Tables::expOfDayPerLevel * static_cast<int>(level);
  dto.PrevLevelExp = levels[level].Exp;
  // At the last level this is that level's own experience, the same as `PrevLevelExp`.
  dto.NextLevelExp = levels[std::min(level + 1, levels.size() - 1)].Exp;
  // Starts at 1, since the first level is not bought and brings neither points nor deposit.
  for (std::size_t i = 1; i <= level; ++i) {
    dto.PointsFree += levels[i].Points;
    dto.Deposit += (*levels[i].DepositByRarity)[rarity];
  }
  // Never reset between rounds: if the next two levels cost 50 and 80 gold, the entries say 50 and
  // 130.
  TankLevelUpCostDto costs;  // of all levels up to each
  for (std::size_t i = level + 1; i <= reached; ++i) {
    costs.Level = levels[i].Level;
    costs.Points += levels[i].Points;
    costs.Gold += (*levels[i].GoldPriceByRarity)[rarity];
    dto.LevelUpCosts->push_back(costs);
  }
}
static void AddParts(TankDto& dto, const OwnedTank& tank) {
  const auto part = [&](const Optional<TankDistributePointPartDto>& row, int placed) {
    // Points beyond the part's limit neither raise the stats nor count as used.
    const int points = std::min(placed, row->Limit);
    for (int i = 0; i < points; ++i)
      dto.Stats = *dto.Stats + *row->StatsPerPoint;
    dto.PointsUsed += points;
    return TankPart{.PointsUsed = points, .StatsPerPoint = row->StatsPerPoint};
  };
  dto.PartBody = part(Tables::parts.Body, tank.Points.Body);
  dto.PartChassis = part(Tables::parts.Chassis, tank.Points.Chassis);
  dto.PartTower = part(Tables::parts.Tower, tank.Points.Tower);
  dto.PartBarrel = part(Tables::parts.Barrel, tank.Points.Barrel);
  dto.PointsFree -= dto.PointsUsed;
}
static void AddStars(TankDto& dto, const OwnedTank& tank) {
  for (std::size_t slot = 0; slot < Tables::starSlots; ++slot) {
    // Each slot gets an entry, so that positions stay right: an empty slot, or a star the table
    // doesn't know, becomes a blank one.
    const TankStarProduct* star = slot < tank.Stars.size() ? StarOf(tank.Stars[slot]) : nullptr;
    dto.Stars->push_back(star ? TankStar{.Level = star->Level, .Gold = star->Gold} : TankStar());
    dto.Deposit += dto.Stars->back()->Gold;
  }
}

TankDto Describe(const OwnedTank& tank, Instant now) {
  // A tank whose design is not in the table is shown as the first design.
  const auto found = std::ranges::find(Tables::designs, tank.Design, &Tables::TankDesign::name);
  const Tables::TankDesign& design = found != Tables::designs.end() ? *found : Tables::designs.front();
  const TankStatisticDto none;
  TankDto dto{.UniqueId = tank.Id,
              .Rarity = design.rarity,
              .Name = design.name,
              .ShortName = design.name,
              .Exp = tank.Exp,
              .Durability = design.isFree ? 100 : 100 - tank.Wear,  // nothing can be done to the free tank
              .Tags = design.tags,
              .Country = design.country,
              .Image = ImageOf(design),
              .Model = TankModel(),
              .BaseStats = design.stats,
              .Stats = design.stats,
              .Perks = {{tank.Perk ? TankPerkType(tank.Perk) : TankPerkType::None}},
              .Effects = {{}},
              .BaseEffects = {{}},
              .FmStats = design.isFree ? none : tank.Free,
              .RftStats = tank.Staked,
              .FmFreeStats = design.isFree ? tank.Free : none,
              .Booster = tank.Booster,
              .ExpGainedPerDay = tank.ExpToday,
              .MaxExpPerDay = Tables::expOfDayFree,
              .PerkCost = Tables::perkCost,
              .RepairCostGold = design.isFree ? 0 : Tables::repair[design.rarity] * tank.Wear,
              .Fuel = Tables::fuel - tank.FuelUsed,
              .FuelMax = Tables::fuel,
              .FuelRestoreCount = tank.Refuels,
              .FuelRestoreLimit = Tables::refuels,
              .FuelRestoreCost = Tables::refuelCost,
              .Stars = {{}},
              .Rating = tank.Rating,
              .LevelUpCosts = {{}},
              .IsFree = design.isFree};
  // The last row whose rating is not above the tank's: with rows at 0, 100 and 250, a rating of
  // 120 gives rank 1.
  const auto rank = std::ranges::upper_bound(Tables::ranks, tank.Rating, {}, &RatingScalePair::Rating);
  dto.Rank = std::max(0, static_cast<int>(rank - Tables::ranks.begin()) - 1);  // also of a spoilt save file
  // Rounded up, so the last 0.4 seconds still show as 1 and not as 0 before the fuel is there.
  if (tank.FuelUsed > 0)
    dto.FuelResetDelaySeconds =
        std::chrono::ceil<std::chrono::seconds>(RefuelledBefore(now) + Tables::fuelLasts - now).count();
  // The free tank stays at the first level and keeps the `MaxExpPerDay` set above, which
  // `AddLevels` replaces for the others.
  if (design.isFree)
    dto.Level = dto.LevelAvailable = Tables::levels.front().Level;
  else
    AddLevels(dto, tank, design.rarity);
  AddParts(dto, tank);
  AddStars(dto, tank);
  // Every 20 of deposit add 1 to the rarity's base, so 40 add 2. `Efficiency` is the same value
  // with its fraction cut off.
  dto.Efficiency2 = (Tables::efficiency[design.rarity] + dto.Deposit / 20).shortest();
  dto.Efficiency = static_cast<int>(dto.Efficiency2.toDouble());
  // Perks 0 and 1 both lead to 2, and 3 leads to 4. From `AllStat` on there is no next one to set.
  if (tank.Perk < static_cast<int>(TankPerkType::AllStat))
    dto.NextPerk = TankPerkType(std::max(tank.Perk, 1) + 1);
  return dto;
}
}  // namespace Quarnel::Api::StandIn
