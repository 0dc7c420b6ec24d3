/*
 * Measures what a full screen with 200 cards costs: opening it, scrolling its list, a frame
 * without changes and a mouse passing over it. BenchScreen writes the XML beside the theme and
 * owns the engine; open makes the objects and fills the list through BenchCard::show. Each
 * benchmark sets up its own BenchScreen before the timed loop. Each round asks Screen for its
 * list, and DoNotOptimize keeps the compiler from dropping the result.
 */
#include <benchmark/benchmark.h>
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"
#include "Engine/Window/Input.h"
#include "Tests/Engine/Ui/ThemedFolder.h"

using namespace eng;

struct BenchCard : Component {
  DESCRIBED(BenchCard)
  Part<Label> level{this, "level"}, wear{this, "wear"}, fuel{this, "fuel"};
  // Three different texts from one number: 31 gives "31", 217 % 100 = "17" and "1".
  void show(int number) {
    level->text = std::to_string(number);
    wear->text = std::to_string(number * 7 % 100);
    fuel->text = std::to_string(number % 10);
  }
};
CLASS(BenchCard, Component) {}

static constexpr const char* kScreen = R"(<canvas client="yes">
  <define name="tank-card" use="card" width="216" height="184">
    <BenchCard/> <image picture="tank-unknown" size="112" right="16" top="12"/>
    <text name="level" type="bold" left="16" top="12"/>
    <row justify="between" left="16" right="16" bottom="18">
      <row gap="6"><icon picture="wrench" size="22" colour="quiet"/><text name="wear" type="small-bold"/></row>
      <row gap="6"><icon picture="fuel" size="22" colour="quiet"/><text name="fuel" type="small-bold"/></row>
    </row>
  </define>
  <image picture="scene-wall" cover="yes" fill="0"/>
  <row left="40" right="40" top="128" gap="24">
    <tabs width="760"><tab text="All"/><tab text="Common"/><tab text="Rare"/><tab text="Legendary"/></tabs>
    <text text="200 tanks" colour="quiet" grow="1"/> <text-field placeholder="Number" width="320"/>
  </row>
  <list name="tanks" item="tank-card" columns="0" stretches="yes" fill="40 216 40 0"/>
  <top-bar title="Depot"><nav text="Hangar" icon="hangar"/><nav text="Store" icon="store"/><money amount="12 480.5"/></top-bar>
</canvas>)";

// A full screen with a list of 200 cards.
struct BenchScreen : ThemedFolder {
  BenchScreen() { write("depot.xml", kScreen); }
  SceneObject& open() {
    SceneObject& screen = engine.make("depot.xml");
    std::vector<int> numbers(200);
    // The numbers 0 to 199; the lambda keeps its own counter between calls.
    std::ranges::generate(numbers, [i = 0]() mutable { return i++; });
    screen.find("tanks")->get<ItemList>()->show<BenchCard>(numbers);
    return screen;
  }
  // Built after the base, whose folder themed() reads from, and before the scope that refers to
  // it.
  Engine engine{themed()};
  Context::Scope scope{engine};
};

static void aScreenOpens(benchmark::State& state) {
  BenchScreen bench;
  for (auto _ : state) {
    SceneObject& screen = bench.open();
    benchmark::DoNotOptimize(the<Screen>().list());
    // Clearing away is not timed, and the next round does not open its screen on top of this one.
    state.PauseTiming();
    screen.destroyAtOnce();
    bench.engine.step(60);
    bench.engine.step(60);
    state.ResumeTiming();
  }
}
BENCHMARK(aScreenOpens)->Unit(benchmark::kMillisecond);

static void aListOf200CardsScrolls(benchmark::State& state) {
  BenchScreen bench;
  ScrollView& list = *bench.open().find("tanks")->get<ItemList>();
  float at = 0, step = 7;
  for (auto _ : state) {
    at += step;
    // Turns only after passing an end: on the way down 0 is followed by -7, then by 0 again.
    if (at > list.range() || at < 0)
      step = -step;
    list.scrollTo(at);
    benchmark::DoNotOptimize(the<Screen>().list());
  }
}
BENCHMARK(aListOf200CardsScrolls)->Unit(benchmark::kMicrosecond);

// The price of a frame in itself, to compare the others with.
static void nothingChanges(benchmark::State& state) {
  BenchScreen bench;
  bench.open();
  for (auto _ : state) {
    bench.engine.step(0.02);
    benchmark::DoNotOptimize(the<Screen>().list());
  }
}
BENCHMARK(nothingChanges)->Unit(benchmark::kMicrosecond);

static void theMouseMovesOverCards(benchmark::State& state) {
  BenchScreen bench;
  bench.open();
  float x = 0;
  for (auto _ : state) {
    // Walks 9, 18 and so on to 1908, then starts again at 0. The move is put before the step,
    // which is what hands it out.
    the<Input>().put({.kind = InputEvent::PointerMove, .at = {x = x > 1900 ? 0 : x + 9, 500}});
    bench.engine.step(0.02);
    benchmark::DoNotOptimize(the<Screen>().list());
  }
}
BENCHMARK(theMouseMovesOverCards)->Unit(benchmark::kMicrosecond);
