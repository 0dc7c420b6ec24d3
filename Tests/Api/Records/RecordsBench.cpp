/*
 * Measures how long a page of 20 tanks takes to be parsed as plain JSON, to be read into records
 * and to be compared. All three start from the same generated text, so the first two can be set
 * against each other: their difference is roughly what the records cost. The text is made before
 * the timed loops and doesn't count.
 */
#include <benchmark/benchmark.h>
#include "Api/Records/Tank.h"

using namespace Quarnel::Api;

// 20 tanks as the backend sends them, about 90 kB.
static std::string garage() {
  const auto stats = [] {
    return TankStats{.Speed = 51000, .Armor = 102000, .Ricochet = 5000, .ShootSpeed = 81000, .Damage = 40000};
  };
  const auto part = [&](int used) { return TankPart{.PointsUsed = used, .StatsPerPoint = stats()}; };
  const TankEffectInfo effect{.Source = "country", .Effect = TankEffect{.Speed = 100, .MaxSpeed = 2000}};
  const TankStatisticDto statistic{.Battles = 120, .Win = 70, .Lose = 50, .DamageProduced = 123456, .Kill = 200};
  const std::string address = "https://images.example.com/tanks/generated/common/21047/";
  // The list has to exist before the loop, since push_back goes through the optional Content.
  PageDtoTankDto page{.Content = std::vector<Optional<TankDto>>(), .TotalSize = 20, .Size = 20};
  // The number in the id starts at 100000000000, which keeps all ids equally long.
  for (int i = 0; i < 20; ++i)
    page.Content->push_back(TankDto{
        .UniqueId = "5f0c6b1e-0d0e-4c57-9a53-" + std::to_string(100000000000 + i),
        .Rarity = 1,
        .Name = "Light tank of the northern border guard",
        .ShortName = "Guard " + std::to_string(i),
        .Level = 12,
        .Tags = "#fast #light",
        .Country = "fr",
        .Image = TankImage{.Full = address + "full.png",
                           .Trimmed = address + "trimmed.png",
                           .Half = address + "half.png",
                           .Small = address + "small.png"},
        .Model = TankModel{.Body = 3, .Chassis = 2},
        .BaseStats = stats(),
        .LevelUpStats = stats(),
        .Stats = stats(),
        .MaxBaseStats = stats(),
        .MaxStats = stats(),
        .Perks = {{TankPerkType::SuperCrit, TankPerkType::Dodger}},
        .Effects = {{effect, effect}},
        .BaseEffects = {{effect}},
        .TagWeights = stats(),
        .FmStats = statistic,
        .RftStats = statistic,
        .FmFreeStats = statistic,
        .Booster = BoosterType::Slowdown,
        .AcquiredAt = DateTime::parse("2024-05-01T12:00:00.123Z"),
        .PerkCost = *Decimal::parse("12.50"),
        .PartBody = part(1),
        .PartChassis = part(2),
        .PartTower = part(3),
        .PartBarrel = part(4),
        .RepairCostGold = *Decimal::parse("0.125"),
        .Stars = {{TankStar{.Level = 1, .Gold = 10}, TankStar{.Level = 2, .Gold = 20}}},
        .LevelUpCosts = {{TankLevelUpCostDto{.Level = 13, .Gold = 15, .Points = 2}}},
    });
  // The default mode writes line breaks and indents, so the parsers also have white space to skip.
  return ToJson(page, JsonMode::Default);
}

static void readAGarageAsJson(benchmark::State& state) {
  const std::string text = garage();
  // Without DoNotOptimize the compiler could drop a result that nobody uses.
  for (auto _ : state)
    benchmark::DoNotOptimize(eng::JsonValue::parse(text));
  // Makes the report show bytes per second as well.
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}
BENCHMARK(readAGarageAsJson);
static void readAGarageAsRecords(benchmark::State& state) {
  const std::string text = garage();
  for (auto _ : state)
    benchmark::DoNotOptimize(FromJson<PageDtoTankDto>(text, JsonMode::Transport));
}
BENCHMARK(readAGarageAsRecords);
static void compareAGarage(benchmark::State& state) {
  // As b equals a, no difference lets the comparison stop early.
  const auto a = FromJson<PageDtoTankDto>(garage()), b = a;
  for (auto _ : state)
    benchmark::DoNotOptimize(a == b);
}
BENCHMARK(compareAGarage);
