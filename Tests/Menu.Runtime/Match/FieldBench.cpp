// The cost of the picture of a fight when no graphics card paints it.
#include <benchmark/benchmark.h>
#include "Engine/Draw/Repainter.h"
#include "Tests/Menu.Runtime/Match/FieldWorld.h"

namespace Quarnel::Menu {
namespace {
struct Fight {
  FieldWorld world;
  FieldWorld::Player* me;
  eng::Random random{3};
  int frame = 0;
  explicit Fight(int height) {
    world.playOn("Map_01");
    for (int i = 0; i < 6; ++i)
      world.invite(std::to_string(i), 1 + i % 2).tank->tankCharacteristics->Armor = 2'000'000'000;
    world.start();
    me = &world.watch("0");
    world.runUntil([&] { return me->drives(); });
    me->in([&] { eng::the<eng::Screen>().resize(height * 16 / 9, height); });
    for (int i = 0; i < 300; ++i)
      step();
  }
  void step() {
    for (int i = 0; i < 6 && frame % 30 == 0; ++i) {
      GameServer::NetworkTank& tank = *world.server->tank(std::to_string(i));
      tank.TankMoving().SetDirectionMove(static_cast<GameServer::Direction>(1 + random.below(4)));
      tank.TankShooting().Fire();
    }
    ++frame;
    world.run(1 / 60.0);
  }
};
void fieldPicture(benchmark::State& state) {
  const int height = static_cast<int>(state.range(0));
  Fight fight(height);
  eng::Repainter painted;
  for (auto _ : state) {
    state.PauseTiming();
    fight.step();
    state.ResumeTiming();
    fight.me->in([&] { painted.show(eng::the<eng::Screen>().list()); });
  }
}
void fieldFrame(benchmark::State& state) {  // all but the pixels
  Fight fight(1080);
  for (auto _ : state) {
    state.PauseTiming();
    fight.world.server->engine.step(1 / 60.0);
    state.ResumeTiming();
    fight.me->in([&] {
      fight.me->engine.step(1 / 60.0);
      benchmark::DoNotOptimize(eng::the<eng::Screen>().list());
    });
  }
}
BENCHMARK(fieldPicture)->Name("aFightPaintedByTheProcessor")->Arg(720)->Arg(1080)->Unit(benchmark::kMillisecond);
BENCHMARK(fieldFrame)->Name("aFrameOfAFightWithoutItsPixels")->Unit(benchmark::kMicrosecond);
}  // namespace
}  // namespace Quarnel::Menu
