// The cost of bots: the whole frames of a server on which nothing but bots play, in rooms of six.
#include <benchmark/benchmark.h>
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
namespace {
void framesWithBots(benchmark::State& state) {
  MatchWorld world;
  world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
  MatchWorld::Process server(world, MatchWorld::library(eng::Library::Server));
  eng::Context::Scope scope(server.engine);
  server.first<GameNetworkManager>().StartServer(world.memory.server());
  for (std::int64_t i = 0; i < state.range(0) / 6; ++i) {
    GeneratedRoom room;
    room.roomId = std::to_string(i);
    room.enableBots = true;
    room.humans.clear();
    room.tankCharacteristics.Armor = 2'000'000'000;  // nobody leaves the bench
    RoomCreateData request = room.Request();
    request.RoomTimings = RoomTimings{0, 0, 100'000};
    server.first<RoomManagerServer>().CreateRoom(std::move(request)).forget();
  }
  std::vector<double> frames;
  for (auto _ : state) {
    const auto before = std::chrono::steady_clock::now();
    server.engine.step(1 / 60.0);
    frames.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - before).count());
  }
  std::ranges::sort(frames);
  state.counters["ms in 99 of 100"] = frames[frames.size() * 99 / 100];
  state.counters["ms at most"] = frames.back();
}
BENCHMARK(framesWithBots)->ArgName("bots")->Arg(54)->Iterations(20'000)->Unit(benchmark::kMicrosecond);
}  // namespace
}  // namespace Quarnel::GameServer
