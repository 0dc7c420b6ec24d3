/*
 * Measures what it costs to make and destroy a small tree, and what a frame with many updates
 * costs. Both benchmarks use the template that Setup writes: a root and ten children, each with a
 * component that just counts.
 */
#include <benchmark/benchmark.h>
#include "Engine/Scene/Describe.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace {
class Ticking : public eng::Component {
  DESCRIBED(Ticking)
  int ticks = 0;

 protected:
  void update() override { ++ticks; }
};
CLASS(Ticking, eng::Component) {}

struct Setup : TemplateFolder {
  Setup() {
    std::string children;
    for (int i = 0; i < 10; ++i)
      children += "<object><Ticking/></object>";
    write("a.xml", "<object><Ticking/>" + children + "</object>");
  }
};

void makingAndDestroyingElevenObjects(benchmark::State& state) {
  Setup setup;
  eng::Engine engine(setup.library());
  // Keeps the dead from piling up over the rounds.
  engine.quarantine = 0;
  eng::Context::Scope scope(engine);
  // Loaded outside the loop, so that reading the file isn't measured.
  const auto& from = engine.library().load("a.xml");
  for (auto _ : state) {
    engine.make(from).destroy();
    engine.step(0.01);
  }
}
BENCHMARK(makingAndDestroyingElevenObjects);

void aFrameOfAThousandUpdates(benchmark::State& state) {
  Setup setup;
  eng::Engine engine(setup.library());
  // 91 trees of 11 components make 1001 updates a frame.
  for (int i = 0; i < 91; ++i)
    engine.make("a.xml");
  for (auto _ : state)
    engine.step(0.01);
}
BENCHMARK(aFrameOfAThousandUpdates);
}  // namespace
