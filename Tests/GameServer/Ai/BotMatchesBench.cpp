// Whole matches of bots on the game's maps, as fast as they go. Prints every bot that got stuck, how long matches take
// on each map, and which team won how often, or from which spawn.
#include <benchmark/benchmark.h>
#include <cstdio>
#include <ranges>
#include "Tests/GameServer/Ai/BotMatch.h"

namespace Quarnel::GameServer {
namespace {
constexpr int kMatchesOnEach = 100;  // ten wins more or less than its share are still chance

std::vector<std::string> mapsFor(MatchModeType mode) {
  eng::Context context;
  eng::Context::Scope scope(context);
  std::vector<std::string> names = MapInstanceServiceObject().GetAllMapNames();
  std::erase_if(names, [&](auto& name) { return name.starts_with("Team_") == (mode == MatchModeType::Deathmatch); });
  return names;
}
void botMatches(benchmark::State& state, MatchModeType mode) {
  double matches = 0, ended = 0, stuck = 0, seconds = 0, kills = 0, bonuses = 0, shots = 0;
  for (auto _ : state)
    for (const std::string& map : mapsFor(mode)) {
      std::vector<double> lengths;
      std::map<int, int> wins;  // by teams; of none: draws
      struct Spawn {
        int matches = 0, wins = 0;
        int share() const { return 100 * wins / matches; }
      };
      std::map<std::pair<int, int>, Spawn> spawns;
      for (std::uint64_t seed = 1; seed <= kMatchesOnEach; ++seed) {
        GeneratedRoom room = GeneratedRoom::AgainstBots();
        room.mapName = map;
        room.matchModeType = mode;
        room.teams = mode != MatchModeType::Deathmatch;
        room.humans.clear();
        room.roomTimings = RoomTimings{0, 3, 300};
        BotMatch match(room, seed);
        const auto tanks = match.world.room().TanksInMap().Tanks();
        std::vector<Spawn*> begins;
        for (NetworkTank* tank : tanks)
          begins.push_back(&spawns[{tank->GridPoint().x, tank->GridPoint().y}]);
        ended += match.playToEnd(600);
        ++matches;
        seconds += match.seconds;
        lengths.push_back(match.seconds);
        for (std::size_t i = 0; i < tanks.size(); ++i) {
          ++begins[i]->matches;
          begins[i]->wins += tanks[i]->TankStatus().position() == 1;
        }
        const auto winner = std::ranges::find(tanks, 1, [](auto* tank) { return tank->TankStatus().position(); });
        ++wins[winner == tanks.end() ? 0 : (*winner)->TeamId()];
        for (const PlayerState& player : match.world.room().GetPlayers()) {
          kills += player.kills;
          bonuses += player.collectedBonuses;
          shots += player.shotCount;
        }
        for (const std::string& line : match.watch.stuck)
          std::printf("%s %d: %s\n", map.c_str(), static_cast<int>(seed), line.c_str());
        stuck += static_cast<double>(match.watch.stuck.size());
      }
      std::ranges::sort(lengths);
      std::printf("%s: %.0f to %.0f s, half of them %.0f or less", map.c_str(), lengths.front(), lengths.back(),
                  lengths[kMatchesOnEach / 2]);
      if (mode == MatchModeType::Deathmatch) {
        const auto [worst, best] =
            std::ranges::minmax(spawns | std::views::values | std::views::transform(&Spawn::share));
        std::printf(", from the worst spawn %d %% win, from the best %d %%\n", worst, best);
        continue;
      }
      for (const auto& [team, count] : wins)
        std::printf(team ? ", team %d wins %d" : ", %2$d draws", team, count);
      std::printf("\n");
    }
  state.counters["matches"] = matches;
  state.counters["ended"] = ended;
  state.counters["stuck"] = stuck;
  state.counters["seconds"] = seconds / matches;
  state.counters["kills"] = kills / matches;
  state.counters["bonuses"] = bonuses / matches;
  state.counters["shots"] = shots / matches;
}
BENCHMARK_CAPTURE(botMatches, DeathMatch, MatchModeType::Deathmatch)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(botMatches, CaptureFlag, MatchModeType::CaptureFlag)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(botMatches, BaseCapture, MatchModeType::BaseCapture)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
}  // namespace Quarnel::GameServer
