#include <benchmark/benchmark.h>
#include <malloc.h>
#include "Tests/GameServer/ManyMatches.h"

namespace Quarnel::GameServer {
static double bytesInUse() {
  const struct mallinfo2 memory = mallinfo2();
  return static_cast<double>(memory.uordblks + memory.hblkhd);
}
static void thousandMatches(benchmark::State& state) {
  for (auto _ : state) {
    ManyMatches matches(static_cast<std::uint64_t>(state.range(0)));
    matches.play(200);
    const std::size_t objects = matches.objectsInUse();
    const double before = bytesInUse();
    matches.play(1200);
    state.counters["bytes more for each match"] = (bytesInUse() - before) / 1000;
    if (!matches.faults.empty() || !matches.server->errors.empty())
      state.SkipWithError((matches.faults + matches.server->errors).c_str());
    else if (matches.objectsInUse() != objects)
      state.SkipWithError("objects were left behind");
  }
}
BENCHMARK(thousandMatches)->Name("aThousandMatches")->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace Quarnel::GameServer
