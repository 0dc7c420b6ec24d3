/*
 * Measures a server frame with six clients, each with a moving object, and the bytes sent to each
 * of them. The wire only stands in for a network, so the time is that of the engine and its
 * messages. Joining and the first second come before the measured loop and are not counted.
 */
#include <benchmark/benchmark.h>
#include "Engine/Net/Describe.h"
#include "Tests/Engine/Net/NetWorld.h"
#include "Tests/Engine/Net/NoWire.h"

namespace {
// The fields of a driving tank: a place that changes with every tick, a countdown, and much that rarely changes.
class Driving : public eng::NetComponent {
  DESCRIBED(Driving)
  eng::Sync<int> room, x, y, armour = 100, team, kills;
  eng::Sync<eng::Vec3> position;
  eng::Sync<float> speed, countdown;
  eng::Sync<std::string> name;

 protected:
  void update() override {
    if (!isServer())
      return;
    // The position changes with each tick, but x only when a whole number is passed, about every
    // 20 ticks.
    position = eng::Vec3(position.value.x + 0.05f, position.value.y);
    x = static_cast<int>(position.value.x);
    // Starts again at 1 after about 63 ticks.
    countdown = countdown.value > 0 ? countdown.value - 0.016f : 1;
  }
};
CLASS(Driving, eng::NetComponent) {
  c.sync(&Self::room).sync(&Self::x).sync(&Self::y).sync(&Self::armour).sync(&Self::team).sync(&Self::kills);
  c.sync(&Self::position).sync(&Self::speed).lazySync(&Self::countdown).sync(&Self::name);
}

void aServerFrameOfSixDrivingObjects(benchmark::State& state) {
  TemplateFolder folder;
  folder.write("a.xml", "<object><NetObject/><Driving/></object>");
  eng::Engine engine(folder.library(eng::Library::Server));
  eng::Context::Scope scope(engine);
  auto& server = eng::the<eng::NetServer>();
  auto wire = std::make_shared<NoWire>();
  server.start(wire);
  eng::Guid match;
  match.bytes[0] = 1;
  for (std::uint32_t i = 1; i <= 6; ++i) {
    // The connection must exist before a message can be received on it and before it can be given
    // a player.
    wire->connected(i);
    auto& object = engine.make("a.xml");
    object.get<eng::NetObject>()->setMatchId(match);
    server.spawn(object);
    eng::Writer ready;
    // A message is preceded by a time, here zero.
    ready.put(0.0);
    eng::writeMessage(ready, eng::NetReady());
    wire->received(i, ready.bytes, 0);
    server.setPlayer(server.connection(i), object.get<eng::NetObject>());
  }
  // Lets the spawning and the first full states go out before the bytes are set to zero.
  for (int i = 0; i < 60; ++i)
    engine.step(1 / 60.0);
  wire->bytes = 0;
  for (auto _ : state)
    engine.step(1 / 60.0);
  // At 60 frames a second, 600 iterations are 10 seconds, so 36,000 bytes give 36,000 / 6 / 10 =
  // 600 for each client.
  state.counters["bytes/s and client"] = wire->bytes / 6 / (static_cast<double>(state.iterations()) / 60);
}
BENCHMARK(aServerFrameOfSixDrivingObjects);
}  // namespace
