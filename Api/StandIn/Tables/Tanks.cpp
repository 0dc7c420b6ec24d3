/*
 * Holds the figures of tanks: what a design can do, what levels, points and stars ask and give,
 * and how rating, efficiency and repair scale. Small helpers turn short rows into records at
 * program start, and the tables are constant afterwards. They meet through level numbers, design
 * names and Rarity, whose values 0, 1 and 2 are positions in the lists kept by rarity.
 */
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn::Tables {
// Takes whole units and stores thousandths: a speed of 92 becomes 92000. All eight arguments are
// ints, so two in the wrong order still compile.
static TankStats Stats(int speed, int armour, int ricochet, int fire, int damage, int luck, int bonus, int resilience) {
  return {.Speed = 1000 * speed,
          .Armor = 1000 * armour,
          .Ricochet = 1000 * ricochet,
          .ShootSpeed = 1000 * fire,
          .Damage = 1000 * damage,
          .Luck = 1000 * luck,
          .TimeBonus = 1000 * bonus,
          .Resilience = 1000 * resilience};
}
// EstablishedPlayer and Newcomer take front() for the free tank, so a new design goes after it.
// Players.cpp repeats other names as text, and a renamed design has to be renamed there too.
const std::vector<TankDesign> designs{
    // Speed is felt from 80 to 130, rate of fire from 90 to 120. Ricochet and luck are per cents, bonus time seconds.
    // name, tags, country, rarity, picture; speed, armour, ricochet, rate of fire, damage, luck, bonus time, resilience
    {"FREE TANK", "SCT", "de", common, "21047", Stats(92, 190, 2, 94, 12, 3, 0, 4), true},
    {"Gudgeon", "LTS", "de", common, "1251", Stats(104, 180, 3, 98, 12, 5, 1, 4)},
    {"Bracken", "HVA", "fr", common, "2220", Stats(88, 230, 5, 94, 13, 3, 0, 9)},
    {"Whelk", "MBT", "cn", common, "11532", Stats(96, 210, 4, 96, 12, 4, 1, 6)},
    {"Sorrel", "QFG", "ru", common, "21111", Stats(98, 195, 2, 104, 12, 6, 0, 5)},
    {"Alder", "HVR", "fr", common, "25301", Stats(92, 220, 7, 92, 14, 2, 1, 7)},
    {"Lynx", "SCR", "de", common, "1251", Stats(110, 170, 2, 100, 11, 7, 1, 3)},
    {"Hornbeam", "IMMRR", "fr", rare, "103418", Stats(98, 250, 6, 98, 15, 6, 1, 10)},
    {"Marten", "SRRL", "de", rare, "103000", Stats(108, 215, 5, 104, 13, 8, 2, 7)},
    {"Кремень", "HHAR", "ru", rare, "104207", Stats(90, 280, 9, 94, 16, 5, 1, 14)},
    {"Tamarack", "QFLR", "cn", rare, "105533", Stats(100, 240, 5, 108, 14, 9, 1, 9)},
    {"Ironbark", "HHRR", "de", rare, "104207", Stats(92, 270, 11, 95, 15, 4, 2, 13)},
    {"Kestrel", "SSQL", "fr", rare, "103000", Stats(112, 205, 4, 106, 13, 10, 2, 6)},
    {"Thunderhead", "ZZLRD", "fr", legendary, "200000", Stats(100, 300, 9, 102, 18, 9, 2, 16)},
    {"Громобой", "HHZD", "ru", legendary, "201350", Stats(94, 330, 11, 98, 19, 8, 2, 20)},
    {"Vesper", "SSZL", "fr", legendary, "200614", Stats(112, 260, 8, 110, 17, 12, 3, 12)},
    {"Basalt", "HHHR", "cn", legendary, "202718", Stats(92, 350, 14, 96, 18, 7, 1, 24)},
    {"Old Thunderbolt of the Northern Marshes", "ZZHRD", "de", legendary, "202718",
     Stats(98, 310, 10, 104, 18, 9, 2, 17)}};

// The price in gold is also what the level adds to the tank's worth.
static TankLevelRow Level(int level, int exp, std::vector<Decimal> goldByRarity, int points) {
  // The list holds the prices for common, rare and legendary in this order: level 2 costs 4, 12 or
  // 30 gold.
  return {
      .Level = level, .Exp = exp, .GoldPriceByRarity = goldByRarity, .DepositByRarity = goldByRarity, .Points = points};
}
// The points of all rows add up to 100: 8 x 3 + 8 x 4 + 5 x 5 + 2 x 6 + 7. The four parts take
// just as many at 25 each, so a tank of level 25 can fill them all. Changing a row's points or the
// limit upsets this balance.
const std::vector<TankLevelRow> levels{// level, experience, gold by rarity, points
                                       Level(1, 0, {0, 0, 0}, 0),
                                       Level(2, 800, {4, 12, 30}, 3),
                                       Level(3, 2000, {6, 16, 40}, 3),
                                       Level(4, 3800, {8, 22, 55}, 3),
                                       Level(5, 6500, {10, 28, 70}, 3),
                                       Level(6, 10000, {12, 34, 85}, 3),
                                       Level(7, 15000, {14, 40, 100}, 3),
                                       Level(8, 21000, {16, 46, 115}, 3),
                                       Level(9, 28000, {18, 50, 130}, 3),
                                       Level(10, 36000, {20, 56, 145}, 4),
                                       Level(11, 46000, {22, 62, 160}, 4),
                                       Level(12, 58000, {24, 68, 175}, 4),
                                       Level(13, 72000, {27, 76, 190}, 4),
                                       Level(14, 88000, {30, 84, 210}, 4),
                                       Level(15, 106000, {33, 92, 230}, 4),
                                       Level(16, 126000, {36, 100, 250}, 4),
                                       Level(17, 149000, {40, 110, 275}, 4),
                                       Level(18, 175000, {44, 120, 300}, 5),
                                       Level(19, 204000, {48, 132, 330}, 5),
                                       Level(20, 236000, {52, 144, 360}, 5),
                                       Level(21, 271000, {57, 158, 395}, 5),
                                       Level(22, 309000, {62, 172, 430}, 5),
                                       Level(23, 350000, {68, 188, 470}, 6),
                                       Level(24, 395000, {74, 204, 510}, 6),
                                       Level(25, 445000, {80, 220, 550}, 7)};

static Optional<TankDistributePointPartDto> Part(TankStats perPoint) {
  return TankDistributePointPartDto{.StatsPerPoint = perPoint, .Limit = 25};
}
// These are thousandths as well, written out because a point may add less than a whole unit: 400
// is 0.4 per cent of ricochet, so 25 points in the tower add 10 per cent.
const TankDistributePointResponse parts{.Body = Part({.Armor = 4000, .Resilience = 1000}),
                                        .Chassis = Part({.Speed = 1000, .TimeBonus = 100}),
                                        .Tower = Part({.Ricochet = 400, .Damage = 300}),
                                        .Barrel = Part({.ShootSpeed = 600, .Luck = 400})};
// Ratings are lower bounds in rising order, from 0: tank-4 with 2480 still has 0.05 and reaches
// 0.1 at 2500.
const std::vector<RatingScalePair> ranks{
    {.Rating = 0, .Scale = 0}, {.Rating = 1000, .Scale = 0.05f}, {.Rating = 2500, .Scale = 0.1f}};
// At level 7, tank-1 can carry stars of level 2 but not yet of level 3.
const std::vector<TankStarProduct> stars{{.Level = 1, .Gold = 20, .MinTankLevel = 1},
                                         {.Level = 2, .Gold = 60, .MinTankLevel = 5},
                                         {.Level = 3, .Gold = 100, .MinTankLevel = 10}};
// With goldADay, a rare tank earns 4.5 x 0.2 = 0.9 gold a day.
const std::vector<Decimal> efficiency{1, *Decimal::parse("4.5"), *Decimal::parse("12.125")};
const Decimal goldADay = *Decimal::parse("0.2");
// A rare tank with 22 per cent of wear costs 22 x 0.9 = 19.8 gold to repair.
const std::vector<Decimal> repair{*Decimal::parse("0.2"), *Decimal::parse("0.9"), *Decimal::parse("2.6")};
}  // namespace Quarnel::Api::StandIn::Tables
