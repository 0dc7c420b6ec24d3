/*
 * Measures one wait for the next frame, from starting the routine to its resumption by Waits.
 */
#include <benchmark/benchmark.h>
#include "Engine/Tasks/Waits.h"

static eng::Task<> waitOnce() { co_await eng::nextFrame(); }

static void aWaitForTheNextFrame(benchmark::State& state) {
  eng::Context context;
  eng::Context::Scope scope(context);
  for (auto _ : state) {
    waitOnce().forget();
    ++context.clock.frame;
    eng::the<eng::Waits>().run();
  }
}
BENCHMARK(aWaitForTheNextFrame);
