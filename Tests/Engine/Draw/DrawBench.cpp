#include <benchmark/benchmark.h>
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Rasteriser.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Engine.h"

using namespace eng;

static constexpr const char* kSentence = "The quick brown fox jumps over the lazy dog, и тихо едет танк.";

// Two hundred cards, each with a plate, two icons and two texts: more than any screen shows.
struct Cards : Layer {
  Cards() {
    for (int i = 0; i < 200; ++i)
      texts.emplace_back("Hornbeam " + std::to_string(i), TextStyle{&the<Fonts>().named("bold"), 24, 32});
  }
  bool changed() override { return true; }
  void paint(const Painter& pixels) override {
    const Painter painter = pixels.inside(Affine::of({}, 0, {pixels.scale, pixels.scale}));
    for (std::size_t i = 0; i < texts.size(); ++i) {
      const float x = static_cast<float>(i % 10) * 190, y = static_cast<float>(i / 10) * 53;
      painter.plate(*plate, {x, y, 180, 50});
      painter.picture(*icon, 28, {x, y, 50, 50});
      painter.picture(*icon, 28, {x + 130, y, 50, 50});
      painter.text(texts[i], {x + 50, y + 40}, {});
    }
  }
  std::vector<TextLayout> texts;
  const Picture *plate = the<Pictures>().find("plate-raised"), *icon = the<Pictures>().find("gear");
};

static void aDrawListOf200Cards(benchmark::State& state) {
  Engine engine;
  const Context::Scope scope(engine);
  Cards cards;
  the<Screen>().add(cards, 0);
  for (auto _ : state)
    benchmark::DoNotOptimize(the<Screen>().list());
}
BENCHMARK(aDrawListOf200Cards)->Unit(benchmark::kMicrosecond);

static void aTextIsLaidOut(benchmark::State& state) {
  Engine engine;
  const Context::Scope scope(engine);
  const TextStyle style{&the<Fonts>().named("regular"), 24, 32};
  for (auto _ : state)
    benchmark::DoNotOptimize(TextLayout(kSentence, style, {.width = 300, .wraps = true}));
}
BENCHMARK(aTextIsLaidOut)->Unit(benchmark::kMicrosecond);

static void aDrawListOf5000Sprites(benchmark::State& state) {
  Engine engine;
  const Context::Scope scope(engine);
  engine.makeEmpty("camera").add<Camera>().orthographicSize = 32;
  const auto sprite = std::make_shared<const Sprite>(Sprite{.picture = "track"});
  SceneObject& field = engine.makeEmpty("field");
  for (int i = 0; i < 5000; ++i) {
    SceneObject& tile = engine.makeEmpty("tile", &field);
    tile.position = {static_cast<float>(i % 64 - 32), static_cast<float>(i / 64 - 32)};
    tile.add<SpriteRenderer>().sprite = sprite;
  }
  for (auto _ : state)
    benchmark::DoNotOptimize(the<Screen>().list());
}
BENCHMARK(aDrawListOf5000Sprites)->Unit(benchmark::kMicrosecond);

static void aPictureWithoutACard(benchmark::State& state) {
  Engine engine;
  const Context::Scope scope(engine);
  Cards cards;
  the<Screen>().add(cards, 0);
  const DrawList& list = the<Screen>().list();
  for (auto _ : state)
    benchmark::DoNotOptimize(picture(list));
}
BENCHMARK(aPictureWithoutACard)->Unit(benchmark::kMillisecond);
