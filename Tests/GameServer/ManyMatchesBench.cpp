#include <benchmark/benchmark.h>
#include <malloc.h>
#include "Tests/GameServer/ManyMatches.h"

namespace Quarnel::GameServer {
static void thousandMatches(benchmark::State& state) {
  for (auto _ : state) {
    ManyMatches matches(static_cast<std::uint64_t>(state.range(0)));
    matches.play(200);
    const std::size_t before = mallinfo2().uordblks, objects = matches.objectsInUse();
    matches.play(1000);
    state.counters["bytes more for each match"] =
        (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before)) / 800;
    if (!matches.faults.empty() || !matches.server->errors.empty())
      state.SkipWithError((matches.faults + matches.server->errors).c_str());
    else if (matches.objectsInUse() != objects)
      state.SkipWithError("objects were left behind");
  }
}
BENCHMARK(thousandMatches)->Name("aThousandMatches")->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace Quarnel::GameServer
